import { DELETE_ACCOUNT_ID } from '@/constants/serverIds';
import { appendFormFile, type FormFile } from '@/platform/appendFormFile';
import { api } from '@/services/api';
import { requireSuccess } from '@/services/http/responseEnvelope';
import { asyncAction } from '@/store/asyncAction';

interface Feedback {
  notes: string;
  /** The number of a contact reason. */
  reason: number;
  pictures?: readonly FormFile[];
}

interface Farewell extends Omit<Feedback, 'reason'> {
  /** Why somebody leaves, then what exactly troubled them. */
  options: readonly number[];
}

/** So much says enough for the back office. */
const COMPLETE = 100;

/** The pictures travel within the form. */
async function send(
  parts: readonly (readonly [name: string, value: string])[],
  picturesAs: string,
  pictures: readonly FormFile[] = [],
) {
  const form = new FormData();
  for (const [name, value] of parts) form.append(name, value);
  for (const picture of pictures) await appendFormFile(form, picturesAs, picture);
  requireSuccess(await api.SUBMIT_CONTACT_US_FORM(form));
}

/** Writes to support, at once or not at all. */
export const sendFeedback = asyncAction(
  'CONTACT_US_FORM',
  ({ notes, reason, pictures }: Feedback) =>
    send(
      [
        ['notes', notes],
        ['reason', String(reason)],
      ],
      'images',
      pictures,
    ),
);

/** Asks for the account's deletion. The back end knows this form by names of its own. */
export const requestAccountDeletion = asyncAction(
  'CONTACT_US_FORM',
  ({ notes, options, pictures }: Farewell) =>
    send(
      [
        ...options.map((id) => ['FeedbackOptions', String(id)] as const),
        ['Notes', notes],
        ['CompleteFeedback', String(notes.length >= COMPLETE)],
        ['Reason', String(DELETE_ACCOUNT_ID)],
      ],
      'Images',
      pictures,
    ),
);
