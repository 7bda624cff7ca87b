import { deadAnimalRecord } from '@/database/tables/activityTables';
import type { DateValue } from '@/utils/parseDates';
import { clearedPastureAndGroupColumns } from '../mechanism/animalChanges';
import { type Activity, createActivityKind } from '../mechanism/createActivityKind';
import { timestampToUtcText, toMillisecondsOrZero, toNoonOfDay } from '../mechanism/dateConversion';
import {
  getListValueIdForRequest,
  replaceListValueIdByServerId,
} from '../mechanism/recordReferences';

const ANIMAL_DEAD_STATUS = { id: 2, name: 'Dead' } as const;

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

export const deadAnimal = createActivityKind<typeof deadAnimalRecord, Death, PulledDeath>({
  name: 'deadAnimal',
  table: deadAnimalRecord,
  endpoint: 'DEAD_ANIMAL_RECORD_ACTIVITY',
  responseKey: 'deathRecordResponse',
  references: [replaceListValueIdByServerId('causeOfDeathId')],
  row: ({ movementDate, causeOfDeathId, causeOfDeath }) => ({
    movementDate: toMillisecondsOrZero(movementDate),
    causeOfDeathId: causeOfDeathId ?? '',
    causeOfDeath,
  }),
  fromPulled: ({ deathDate, causeOfDeathId, causeOfDeath }) => ({
    movementDate: toMillisecondsOrZero(deathDate),
    causeOfDeathId: String(causeOfDeathId || 0),
    causeOfDeath: causeOfDeath ?? '',
  }),
  body: ({ movementDate, causeOfDeathId }, rows) => ({
    animals: rows.map(({ animalServerId }) => animalServerId),
    deathDate: timestampToUtcText(movementDate),
    causeOfDeathId: String(getListValueIdForRequest(causeOfDeathId) ?? ''),
    deathDetail: '',
  }),
  removesAnimals: true,
  analyticsProperties: ({ movementDate, causeOfDeath }) => ({
    'Death Date': movementDate,
    'Cause of Death': causeOfDeath,
  }),
  changesOnAnimal: ({ movementDate, causeOfDeathId, causeOfDeath }) => {
    const causeId = getListValueIdForRequest(causeOfDeathId);
    return {
      animalStatusId: ANIMAL_DEAD_STATUS.id,
      animalStatus: ANIMAL_DEAD_STATUS.name,
      ...clearedPastureAndGroupColumns,
      deathCauseId: causeId ?? 0,
      deathCauseIds: causeId ? [causeId] : [],
      deathCauseName: causeOfDeath,
      deathCauses: JSON.stringify([
        { id: causeId ?? (causeOfDeathId || null), name: causeOfDeath },
      ]),
      deathCauseDate: toNoonOfDay(movementDate),
    };
  },
});
