import { ANIMAL_DEAD_STATUS } from '@/constants/ids';
import { deadAnimalRecord } from '@/database/tables/activities';
import type { DateValue } from '@/utils/dates';
import { type Activity, activityKind } from '../mechanism/activityKind';
import { dayOf, instant, utc } from '../mechanism/dates';
import { listValue, listValueId } from '../mechanism/references';
import { gone } from './gone';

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
  pulled: 'deathRecordResponse',
  references: [listValue('causeOfDeathId')],
  row: ({ movementDate, causeOfDeathId, causeOfDeath }) => ({
    movementDate: instant(movementDate),
    causeOfDeathId: causeOfDeathId ?? '',
    causeOfDeath,
  }),
  fromPulled: ({ deathDate, causeOfDeathId, causeOfDeath }) => ({
    movementDate: instant(deathDate),
    causeOfDeathId: String(causeOfDeathId || 0),
    causeOfDeath: causeOfDeath ?? '',
  }),
  body: ({ movementDate, causeOfDeathId }, rows) => ({
    animals: rows.map(({ animalServerId }) => animalServerId),
    deathDate: utc(movementDate),
    causeOfDeathId: String(listValueId(causeOfDeathId) ?? ''),
    deathDetail: '',
  }),
  leavesTasks: true,
  told: ({ movementDate, causeOfDeath }) => ({
    'Death Date': movementDate,
    'Cause of Death': causeOfDeath,
  }),
  effect: ({ movementDate, causeOfDeathId, causeOfDeath }) => {
    const causeId = listValueId(causeOfDeathId);
    return {
      animalStatusId: ANIMAL_DEAD_STATUS.id,
      animalStatus: ANIMAL_DEAD_STATUS.name,
      ...gone,
      deathCauseId: causeId ?? 0,
      deathCauseIds: causeId ? [causeId] : [],
      deathCauseName: causeOfDeath,
      deathCauses: JSON.stringify([
        { id: causeId ?? (causeOfDeathId || null), name: causeOfDeath },
      ]),
      deathCauseDate: dayOf(movementDate),
    };
  },
});
