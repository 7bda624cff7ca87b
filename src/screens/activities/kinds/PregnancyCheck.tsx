import { useFormFields } from '@/components/fields/FormFields';
import { findSelectedName } from '@/components/fields/listItemIdsAndNames';
import { matchesPattern, required } from '@/components/fields/validators';
import { breedStatusIds } from '@/constants/animals';
import { useTranslate } from '@/localization/i18n';
import {
  type TranslatableChoice,
  toChoices,
  translateChoices,
} from '@/localization/translateChoices';
import type { Translate } from '@/localization/translationKey';
import { useChoiceList } from '@/store/ranchDataHooks';
import { addCurrentTimeOfDay } from '@/utils/dateArithmetic';
import { onlyLetterAlphabetsSpaces } from '@/utils/inputPatterns';
import { AppDefinedActivityScreen } from '../AppDefinedActivityScreen';
import { createDateField, notesField } from '../commonActivityFields';

const CHECK_METHOD_OPTIONS = [
  { name: 'Rectal Palpation', sv_id: 1 },
  { name: 'Ultrasound', sv_id: 2 },
  { name: 'Blood', sv_id: 4 },
  { name: 'Observation', sv_id: 3 },
] as const satisfies readonly TranslatableChoice[];

const RESULT_OPTIONS_TRANSLATION = (t: Translate) =>
  toChoices(t, [1, 'OPEN'], [2, 'EXPOSED'], [3, 'PREGNANT']);

const SEX_IDENTIFIED_OPTIONS = [
  { name: 'BullCalf', sv_id: 1 },
  { name: 'Heifer', sv_id: 2 },
] as const satisfies readonly TranslatableChoice[];

interface Values {
  CHECK_DATE: Date;
  CHECK_METHOD: number;
  RESULT: number;
  /** The date on which the cow is expected to calve. */
  PRAGNENCY_DURATION: Date | null;
  SEX_IDENTIFIED: number;
  TEST_NAME: number;
  PROGESTERONE_LEVEL: string;
  NOTES: string;
}

const ULTRASOUND = 2;
const BLOOD = 4;
/** The server id of the blood test for pregnancy that measures the progesterone level. */
const PROGESTERONE = 2;

export function PregnancyCheck() {
  const t = useTranslate();
  const tests = useChoiceList('BloodTest');
  const form = useFormFields<Values>({
    defaultValues: {
      CHECK_DATE: new Date(),
      CHECK_METHOD: 1,
      RESULT: 0,
      PRAGNENCY_DURATION: null,
      SEX_IDENTIFIED: 0,
      TEST_NAME: 0,
      PROGESTERONE_LEVEL: '',
      NOTES: '',
    },
  });
  return (
    <AppDefinedActivityScreen
      kind="pregnancyCheck"
      form={form}
      fields={[
        createDateField('CHECK_DATE'),
        {
          name: 'CHECK_METHOD',
          label: 'METHOD',
          control: 'pills',
          options: translateChoices(t, CHECK_METHOD_OPTIONS),
          checks: [required],
        },
        {
          name: 'RESULT',
          label: 'RESULT',
          control: 'pills',
          options: RESULT_OPTIONS_TRANSLATION(t),
          checks: [required],
        },
        {
          name: 'PRAGNENCY_DURATION',
          label: 'PRAGNENCY_DURATION',
          control: 'date',
          allowFuture: true,
          shown: ({ RESULT }) => RESULT === breedStatusIds.Pregnant,
        },
        {
          name: 'SEX_IDENTIFIED',
          label: 'SEX_IDENTIFIED',
          placeholder: 'SELECT_IDENTIFIED_SEX',
          control: 'select',
          options: translateChoices(t, SEX_IDENTIFIED_OPTIONS),
          shown: ({ CHECK_METHOD }) => CHECK_METHOD === ULTRASOUND,
        },
        {
          name: 'TEST_NAME',
          label: 'TEST_NAME',
          placeholder: 'SELECT_TEST_NAME',
          control: 'select',
          options: tests,
          shown: ({ CHECK_METHOD }) => CHECK_METHOD === BLOOD,
        },
        {
          name: 'PROGESTERONE_LEVEL',
          label: 'PROGESTERONE_LEVEL',
          placeholder: 'PLACEHOLDER_PROGESTERONE_LEVEL',
          maxLength: 150,
          checks: [matchesPattern(onlyLetterAlphabetsSpaces, 'ONLY_NUMBERS_ALPHANUMERIC_ALLOWED')],
          shown: ({ CHECK_METHOD, TEST_NAME }) =>
            CHECK_METHOD === BLOOD && TEST_NAME === PROGESTERONE,
        },
        notesField,
      ]}
      activity={(values, animals) => ({
        animals,
        activityDate: addCurrentTimeOfDay(values.CHECK_DATE),
        checkDate: addCurrentTimeOfDay(values.CHECK_DATE),
        pregnancyCheckMethodId: values.CHECK_METHOD,
        pregnancyCheckMethod: findSelectedName(CHECK_METHOD_OPTIONS, values.CHECK_METHOD),
        resultId: values.RESULT,
        result: findSelectedName(RESULT_OPTIONS_TRANSLATION(t), values.RESULT),
        pregnancyDuration: values.PRAGNENCY_DURATION,
        sexIdentifiedId: values.SEX_IDENTIFIED,
        sexIdentified: findSelectedName(SEX_IDENTIFIED_OPTIONS, values.SEX_IDENTIFIED),
        bloodTestId: values.TEST_NAME,
        bloodTest: findSelectedName(tests, values.TEST_NAME),
        progesteroneLevel: values.PROGESTERONE_LEVEL,
        notes: values.NOTES,
      })}
    />
  );
}
