import { appendFormFile, type FormFile } from '@/platform/appendFormFile';
import { api } from '@/services/api';
import { requireSuccess } from '@/services/http/responseEnvelopeAndErrors';
import { createAsyncAction } from '@/store/asyncAction';

/** Server id of the reason for contacting support that the contact form selects at first. */
export const FEEDBACK_REASON_ID = 2;

/**
 * Server id of the reason for contacting support with which users ask for the deletion of their
 * account.
 */
export const DELETE_ACCOUNT_ID = 6;

/** Requests the reasons for contacting support that the contact form offers. */
export const getContactReasons = createAsyncAction(
  'GET_CONTACT_US_REASONS',
  async () =>
    requireSuccess(await api.GET_CONTACT_US_REASONS()).result.map(({ id, ...reason }) => ({
      ...reason,
      sv_id: id,
    })),
  { success: (contactReason) => ({ contactReason }) },
);

interface Feedback {
  notes: string;
  /** The server id of the user's reason for contacting support. */
  reason: number;
  pictures?: readonly FormFile[];
}

interface DeletionRequest extends Omit<Feedback, 'reason'> {
  /** The ids of the user's reasons for deleting the account. */
  options: readonly number[];
}

/** For analytics, feedback with at least this number of characters counts as complete. */
const COMPLETE_FEEDBACK_LENGTH = 100;

async function send(
  fields: readonly (readonly [name: string, value: string])[],
  picturesField: string,
  pictures: readonly FormFile[] = [],
) {
  const form = new FormData();
  for (const [name, value] of fields) form.append(name, value);
  for (const picture of pictures) await appendFormFile(form, picturesField, picture);
  requireSuccess(await api.SUBMIT_CONTACT_US_FORM(form));
}

/**
 * Sends a message to the support team. Works only online: if sending fails, no later sync tries
 * again.
 */
export const sendFeedback = createAsyncAction(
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

/**
 * Asks the support team to delete the user's account. The server expects other field names than in
 * `sendFeedback`.
 */
export const requestAccountDeletion = createAsyncAction(
  'CONTACT_US_FORM',
  ({ notes, options, pictures }: DeletionRequest) =>
    send(
      [
        ...options.map((id) => ['FeedbackOptions', String(id)] as const),
        ['Notes', notes],
        ['CompleteFeedback', String(notes.length >= COMPLETE_FEEDBACK_LENGTH)],
        ['Reason', String(DELETE_ACCOUNT_ID)],
      ],
      'Images',
      pictures,
    ),
);
