import { ANIMAL_GENDER_STEER } from '@/constants/serverIds';
import { castrationActivity } from '@/database/tables/activities';
import type { DateValue } from '@/utils/dates';
import { type Activity, createActivityKind } from '../mechanism/createActivityKind';
import { toNoonOfDay, toTimestamp, toUtcText } from '../mechanism/dateConversion';

interface Castration extends Activity {
  movementDate: DateValue;
  activityCastrationTypeId: number;
  activityCastrationType: string;
  /** The worker who castrated. */
  contactId: number | '';
  contactName: string;
}

interface PulledCastration {
  castrationDate: string;
  activityCastrationTypeId: number | null;
  activityCastrationType: string | null;
  activityContactId: number | null;
  activityContact: string | null;
}

export const castration = createActivityKind<
  typeof castrationActivity,
  Castration,
  PulledCastration
>({
  name: 'castration',
  table: castrationActivity,
  endpoint: 'ADD_CASTRATION_ACTIVITY',
  responseKey: 'activityCastration',
  row: (activity) => ({
    movementDate: toTimestamp(activity.movementDate),
    activityCastrationTypeId: activity.activityCastrationTypeId,
    activityCastrationType: activity.activityCastrationType,
    activityContactId: activity.contactId || 0,
    activityContact: activity.contactName,
  }),
  fromPulled: (own) => ({
    movementDate: toTimestamp(own.castrationDate),
    activityCastrationTypeId: own.activityCastrationTypeId ?? 0,
    activityCastrationType: own.activityCastrationType ?? '',
    activityContactId: own.activityContactId ?? 0,
    activityContact: own.activityContact ?? '',
  }),
  body: (first, rows) => ({
    date: toUtcText(first.movementDate),
    animals: rows.map(({ animalServerId }) => animalServerId),
    activityContactId: first.activityContactId,
    activityCastrationTypeId: first.activityCastrationTypeId,
  }),
  analyticsProperties: ({ movementDate, activityCastrationType }) => ({
    'Movement Date': movementDate,
    'Castration Type': activityCastrationType,
  }),
  changesOnAnimal: ({ movementDate, activityCastrationTypeId }) => ({
    animalGenderId: ANIMAL_GENDER_STEER.id,
    animalGender: ANIMAL_GENDER_STEER.name,
    castrationTypeId: activityCastrationTypeId,
    castrationDate: toNoonOfDay(movementDate),
  }),
});
