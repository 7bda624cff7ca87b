import type { groupMovementActivity } from '@/database/tables/activities';
import type { DateValue } from '@/utils/dates';
import type { Activity, AnimalReference, RowToSend } from '../mechanism/createActivityKind';
import { toTimestamp, toUtcText } from '../mechanism/dateConversion';
import { listValueForRequest } from '../mechanism/references';

interface Moved extends AnimalReference {
  /** Where the animal was before; nothing when it was nowhere. */
  previousId?: number;
  previousName?: string;
}

export interface Movement extends Activity<Moved> {
  movementDate: DateValue;
  purposeId: string;
  purposeName: string;
  /** The worker who moved the animals. */
  contactId: number | '';
  contactName: string;
}

export interface PulledMovement {
  movementDate: string;
  activityPurposeId: number | null;
  activityPurpose: string | null;
  activityContactId: number | null;
  activityContact: string | null;
}

type Row = RowToSend<typeof groupMovementActivity>;

/** What the descriptions of such kinds share. */
export const movementDefinition = {
  row: (activity: Movement) => ({
    movementDate: toTimestamp(activity.movementDate),
    activityPurposeId: activity.purposeId,
    activityPurpose: activity.purposeName,
    activityContactId: activity.contactId || 0,
    activityContact: activity.contactName,
  }),
  fromPulled: (own: PulledMovement) => ({
    movementDate: toTimestamp(own.movementDate),
    activityPurposeId: String(own.activityPurposeId ?? ''),
    activityPurpose: own.activityPurpose ?? '',
    activityContactId: own.activityContactId ?? 0,
    activityContact: own.activityContact ?? '',
  }),
  analyticsProperties: ({ movementDate, purposeName }: Movement) => ({
    'Movement Date': movementDate,
    'Movement Purpose': purposeName,
  }),
  body: (
    first: Pick<Row, 'movementDate' | 'activityContactId' | 'activityPurposeId'>,
    rows: Pick<Row, 'animalServerId'>[],
  ) => ({
    movementDate: toUtcText(first.movementDate as number),
    animals: rows.map(({ animalServerId }) => animalServerId),
    activityContactId: first.activityContactId || null,
    activityPurposeId: listValueForRequest(first.activityPurposeId),
  }),
};
