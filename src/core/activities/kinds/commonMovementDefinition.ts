import type { groupMovementActivity } from '@/database/tables/activityTables';
import type { DateValue } from '@/utils/parseDates';
import type { Activity, ActivityRowToSend, AnimalReference } from '../mechanism/createActivityKind';
import { timestampToUtcText, toMillisecondsOrZero } from '../mechanism/dateConversion';
import { getListValueIdForRequest } from '../mechanism/recordReferences';

interface MovedAnimal extends AnimalReference {
  /** The server id of the animal's previous pasture or group, if it had one. */
  previousId?: number;
  previousName?: string;
}

export interface AnimalMovement extends Activity<MovedAnimal> {
  movementDate: DateValue;
  purposeId: string;
  purposeName: string;
  /** The server id of the worker who has moved the animals. */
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

type Row = ActivityRowToSend<typeof groupMovementActivity>;

/** The parts that the definitions of pasture movements and group movements have in common. */
export const commonMovementDefinition = {
  row: (activity: AnimalMovement) => ({
    movementDate: toMillisecondsOrZero(activity.movementDate),
    activityPurposeId: activity.purposeId,
    activityPurpose: activity.purposeName,
    activityContactId: activity.contactId || 0,
    activityContact: activity.contactName,
  }),
  fromPulled: (pulled: PulledMovement) => ({
    movementDate: toMillisecondsOrZero(pulled.movementDate),
    activityPurposeId: String(pulled.activityPurposeId ?? ''),
    activityPurpose: pulled.activityPurpose ?? '',
    activityContactId: pulled.activityContactId ?? 0,
    activityContact: pulled.activityContact ?? '',
  }),
  analyticsProperties: ({ movementDate, purposeName }: AnimalMovement) => ({
    'Movement Date': movementDate,
    'Movement Purpose': purposeName,
  }),
  body: (
    first: Pick<Row, 'movementDate' | 'activityContactId' | 'activityPurposeId'>,
    rows: Pick<Row, 'animalServerId'>[],
  ) => ({
    movementDate: timestampToUtcText(first.movementDate as number),
    animals: rows.map(({ animalServerId }) => animalServerId),
    activityContactId: first.activityContactId || null,
    activityPurposeId: getListValueIdForRequest(first.activityPurposeId),
  }),
};
