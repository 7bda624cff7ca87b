import { ANIMAL_GENDER_STEER } from '@/constants/animals';
import { castrationActivity } from '@/database/tables/activityTables';
import type { DateValue } from '@/utils/parseDates';
import { type Activity, createActivityKind } from '../mechanism/createActivityKind';
import { timestampToUtcText, toMillisecondsOrZero, toNoonOfDay } from '../mechanism/dateConversion';

interface Castration extends Activity {
  movementDate: DateValue;
  activityCastrationTypeId: number;
  activityCastrationType: string;
  /** The server id of the worker who has castrated the animals. */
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
    movementDate: toMillisecondsOrZero(activity.movementDate),
    activityCastrationTypeId: activity.activityCastrationTypeId,
    activityCastrationType: activity.activityCastrationType,
    activityContactId: activity.contactId || 0,
    activityContact: activity.contactName,
  }),
  fromPulled: (pulled) => ({
    movementDate: toMillisecondsOrZero(pulled.castrationDate),
    activityCastrationTypeId: pulled.activityCastrationTypeId ?? 0,
    activityCastrationType: pulled.activityCastrationType ?? '',
    activityContactId: pulled.activityContactId ?? 0,
    activityContact: pulled.activityContact ?? '',
  }),
  body: (first, rows) => ({
    date: timestampToUtcText(first.movementDate),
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
  columnsOfSingleEvent: ['castrationDate', 'castrationTypeId'],
});
