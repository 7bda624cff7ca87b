import { ANIMAL_DEAD_STATUS } from '@/constants/serverIds';
import { deadAnimalRecord } from '@/database/tables/activities';
import type { DateValue } from '@/utils/dates';
import { type Activity, activityKind } from '../mechanism/activityKind';
import { toDay, toTimestamp, toUtcText } from '../mechanism/dates';
import { listValue, listValueForRequest } from '../mechanism/references';
import { noPlaces } from './noPlaces';

interface Death extends Activity {
  movementDate: DateValue;
  causeOfDeathId: string | null;
  causeOfDeath: string;
}

interface PulledDeath {
  deathDate: string;
  causeOfDeath: string | null;
  causeOfDeathId: number | string | null;
}

export const deadAnimal = activityKind<typeof deadAnimalRecord, Death, PulledDeath>({
  name: 'deadAnimal',
  table: deadAnimalRecord,
  endpoint: 'DEAD_ANIMAL_RECORD_ACTIVITY',
  responseKey: 'deathRecordResponse',
  references: [listValue('causeOfDeathId')],
  row: ({ movementDate, causeOfDeathId, causeOfDeath }) => ({
    movementDate: toTimestamp(movementDate),
    causeOfDeathId: causeOfDeathId ?? '',
    causeOfDeath,
  }),
  fromPulled: ({ deathDate, causeOfDeathId, causeOfDeath }) => ({
    movementDate: toTimestamp(deathDate),
    causeOfDeathId: String(causeOfDeathId || 0),
    causeOfDeath: causeOfDeath ?? '',
  }),
  body: ({ movementDate, causeOfDeathId }, rows) => ({
    animals: rows.map(({ animalServerId }) => animalServerId),
    deathDate: toUtcText(movementDate),
    causeOfDeathId: String(listValueForRequest(causeOfDeathId) ?? ''),
    deathDetail: '',
  }),
  removesAnimals: true,
  analyticsProperties: ({ movementDate, causeOfDeath }) => ({
    'Death Date': movementDate,
    'Cause of Death': causeOfDeath,
  }),
  effect: ({ movementDate, causeOfDeathId, causeOfDeath }) => {
    const causeId = listValueForRequest(causeOfDeathId);
    return {
      animalStatusId: ANIMAL_DEAD_STATUS.id,
      animalStatus: ANIMAL_DEAD_STATUS.name,
      ...noPlaces,
      deathCauseId: causeId ?? 0,
      deathCauseIds: causeId ? [causeId] : [],
      deathCauseName: causeOfDeath,
      deathCauses: JSON.stringify([
        { id: causeId ?? (causeOfDeathId || null), name: causeOfDeath },
      ]),
      deathCauseDate: toDay(movementDate),
    };
  },
});
