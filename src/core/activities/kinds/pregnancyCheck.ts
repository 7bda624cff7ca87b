import { pregnancyCheckMovement } from '@/database/tables/activityTables';
import type { DateValue } from '@/utils/parseDates';
import { type Activity, createActivityKind } from '../mechanism/createActivityKind';
import { timestampToUtcText, toMillisecondsOrZero, toNoonOfDay } from '../mechanism/dateConversion';

/**
 * The result of a pregnancy check. The app's form and the server's records have the same fields.
 */
interface CheckResult {
  checkDate: DateValue;
  pregnancyCheckMethodId?: number | null;
  pregnancyCheckMethod?: string | null;
  /** The id of the breeding status that the check has found, such as pregnant. */
  resultId: number | null;
  result: string | null;
  /** Despite its name, `pregnancyDuration` contains the expected calving date. */
  pregnancyDuration?: DateValue;
  sexIdentifiedId?: number | null;
  sexIdentified?: string | null;
  bloodTestId?: number | null;
  bloodTest?: string | null;
  progesteroneLevel?: string | null;
}

const toRow = (check: CheckResult) => ({
  movementDate: toMillisecondsOrZero(check.checkDate),
  pregnancyCheckMethodId: check.pregnancyCheckMethodId ?? 0,
  pregnancyCheckMethod: check.pregnancyCheckMethod ?? '',
  resultId: check.resultId ?? 0,
  result: check.result ?? '',
  pregnancyDuration: toMillisecondsOrZero(check.pregnancyDuration),
  sexIdentifiedId: check.sexIdentifiedId ?? 0,
  sexIdentified: check.sexIdentified ?? '',
  bloodTestId: check.bloodTestId ?? 0,
  bloodTest: check.bloodTest ?? '',
  progesteroneLevel: check.progesteroneLevel ?? '',
});

export const pregnancyCheck = createActivityKind<
  typeof pregnancyCheckMovement,
  Activity & CheckResult,
  CheckResult
>({
  name: 'pregnancyCheck',
  table: pregnancyCheckMovement,
  endpoint: 'ADD_PREGNANCY_CHECK_ACTIVITY',
  responseKey: 'activityPregnancyCheck',
  row: toRow,
  fromPulled: toRow,
  body: (first, rows) => ({
    checkDate: timestampToUtcText(first.movementDate),
    animals: rows.map(({ animalServerId }) => animalServerId),
    pregnancyCheckMethodId: first.pregnancyCheckMethodId || null,
    resultId: first.resultId || null,
    pregnancyDuration: first.pregnancyDuration ? timestampToUtcText(first.pregnancyDuration) : '',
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
