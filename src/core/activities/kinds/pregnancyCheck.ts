import { pregnancyCheckMovement } from '@/database/tables/activities';
import type { DateValue } from '@/utils/dates';
import { type Activity, createActivityKind } from '../mechanism/createActivityKind';
import { toNoonOfDay, toTimestamp, toUtcText } from '../mechanism/dateConversion';

/** What the screen hands over and what the back end gives back have the same names. */
interface Findings {
  checkDate: DateValue;
  pregnancyCheckMethodId?: number | null;
  pregnancyCheckMethod?: string | null;
  /** A breeding status. */
  resultId: number | null;
  result: string | null;
  /** The expected day of the calving, whatever the name says. */
  pregnancyDuration?: DateValue;
  sexIdentifiedId?: number | null;
  sexIdentified?: string | null;
  bloodTestId?: number | null;
  bloodTest?: string | null;
  progesteroneLevel?: string | null;
}

const row = (found: Findings) => ({
  movementDate: toTimestamp(found.checkDate),
  pregnancyCheckMethodId: found.pregnancyCheckMethodId ?? 0,
  pregnancyCheckMethod: found.pregnancyCheckMethod ?? '',
  resultId: found.resultId ?? 0,
  result: found.result ?? '',
  pregnancyDuration: toTimestamp(found.pregnancyDuration),
  sexIdentifiedId: found.sexIdentifiedId ?? 0,
  sexIdentified: found.sexIdentified ?? '',
  bloodTestId: found.bloodTestId ?? 0,
  bloodTest: found.bloodTest ?? '',
  progesteroneLevel: found.progesteroneLevel ?? '',
});

export const pregnancyCheck = createActivityKind<
  typeof pregnancyCheckMovement,
  Activity & Findings,
  Findings
>({
  name: 'pregnancyCheck',
  table: pregnancyCheckMovement,
  endpoint: 'ADD_PREGNANCY_CHECK_ACTIVITY',
  responseKey: 'activityPregnancyCheck',
  row,
  fromPulled: row,
  body: (first, rows) => ({
    checkDate: toUtcText(first.movementDate),
    animals: rows.map(({ animalServerId }) => animalServerId),
    pregnancyCheckMethodId: first.pregnancyCheckMethodId || null,
    resultId: first.resultId || null,
    pregnancyDuration: first.pregnancyDuration ? toUtcText(first.pregnancyDuration) : '',
    sexIdentifiedId: first.sexIdentifiedId || null,
    bloodTestId: first.bloodTestId || null,
    progesteroneLevel: first.progesteroneLevel,
  }),
  analyticsProperties: (activity) => ({
    'Check Date': activity.checkDate,
    'Pregnancy Result': activity.result,
    'Pregnancy Check Method': activity.pregnancyCheckMethod,
    'Sex Identified': activity.sexIdentified || '-',
    'Blood Test': activity.bloodTest || '-',
    'Pregnancy Duration': activity.pregnancyDuration,
  }),
  changesOnAnimal: ({ resultId, result, pregnancyDuration }) => ({
    breedStatusId: resultId,
    breedStatusName: result,
    expectedCalvingDate: pregnancyDuration ? toNoonOfDay(pregnancyDuration) : null,
  }),
});
