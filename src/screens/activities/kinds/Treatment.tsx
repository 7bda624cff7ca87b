import { useFields } from '@/components/fields/Fields';
import { type ListKey, selectedName } from '@/components/fields/listItem';
import { useExtendableList } from '@/components/fields/useExtendableList';
import { matchesPattern, minLengthUnlessEmpty, required } from '@/components/fields/validators';
import { activityKinds } from '@/constants/activities';
import { useList, useUser, useWorkers } from '@/store/hooks';
import { withCurrentTime } from '@/utils/dates';
import { onlyLetterAlphabetsSpaces, validInput } from '@/utils/validationPatterns';
import { useActivityParams } from '../../navigation';
import { ActivityScreen } from '../ActivityScreen';
import { dateField, notesField } from '../commonFields';
import { emptyCost, useCostFields } from '../useCostFields';

/** The route that needs no place on the animal. */
const WITHOUT_PLACE = 9;

const added = { minLength: 3, maxLength: 50, pattern: onlyLetterAlphabetsSpaces };

/** Asks for a treatment on a ranch that has no form for it, and answers that form all the same. */
export function Treatment() {
  const { selectedAnimals = [] } = useActivityParams();
  const user = useUser();
  const workers = useWorkers();
  const routes = useList('ActivityRoute');
  const places = useList('ActivityTreatmentLocation');
  const medications = useExtendableList('ActivityMedication', {
    ...added,
    add: 'ADD_MEDICATION',
    name: 'MEDICATION',
    placeholder: 'MEDICATION_PLACEHOLDER',
    taken: 'MEDICATION_ALREADY_EXISTS',
    none: { message: 'NO_MEDICATION_YET', description: 'NO_MEDICATION_SUBTITILE' },
  });
  const diagnoses = useExtendableList('ActivityDiagnosis', {
    ...added,
    add: 'ADD_DIAGNOSIS',
    name: 'DIAGNOSIS',
    placeholder: 'DIAGNOSIS_PLACEHOLDER',
    taken: 'DIAGNOSIS_ALREADY_EXISTS',
    none: { message: 'NO_DIAGNOSIS_YET', description: 'NO_DIAGNOSIS_SUBTITILE' },
  });
  const form = useFields({
    defaultValues: {
      TREATMEANT_DATE: new Date(),
      TREATMEANT_NAME: '',
      MEDICATION: '' as ListKey,
      DIAGNOSIS: '' as ListKey,
      DOSAGE: '',
      ROUTE: 0,
      LOCATION: 0,
      ADMINISTERED_BY: user.id,
      ...emptyCost(),
      NOTES: '',
    },
  });
  const {
    fields,
    toActivityProperties: shared,
    book,
  } = useCostFields(form, {
    kind: 'treatment',
    label: 'TREATMENT_COST',
    placeholder: 'ENTER_TREATMENT_COST',
    info: ['Cost_TOOLTIP', 'Cost_TOOLTIP_BUTTON'],
    paidOn: 'PAYMENT_DATE',
    count: selectedAnimals.length,
  });
  return (
    <ActivityScreen
      kind="treatment"
      form={form}
      fields={[
        dateField('TREATMEANT_DATE'),
        {
          name: 'TREATMEANT_NAME',
          label: 'TREATMEANT_NAME',
          placeholder: 'PLACEHOLDER_TREATMENT_NAME',
          maxLength: 50,
          checks: [
            required,
            matchesPattern(validInput, 'ONLY_NUMBERS_ALPHANUMERIC_ALLOWED'),
            minLengthUnlessEmpty(3),
          ],
        },
        {
          name: 'MEDICATION',
          label: 'MEDICATION',
          placeholder: 'SELECT_MEDICATION',
          control: 'select',
          ...medications,
        },
        {
          name: 'DIAGNOSIS',
          label: 'DIAGNOSIS',
          placeholder: 'SELECT_DIAGNOSIS',
          control: 'select',
          ...diagnoses,
        },
        {
          name: 'DOSAGE',
          label: 'DOSAGE',
          placeholder: 'DOSAGE_HERE',
          maxLength: 150,
          // "2.5 ml" is a dosage.
          checks: [
            matchesPattern(validInput, 'ONLY_NUMBERS_ALPHANUMERIC_ALLOWED'),
            minLengthUnlessEmpty(3),
          ],
        },
        {
          name: 'ROUTE',
          label: 'ROUTE',
          placeholder: 'SELECT_ROUTE',
          control: 'select',
          options: routes,
          alsoSets: (route) => (route === WITHOUT_PLACE ? { LOCATION: 0 } : {}),
        },
        {
          name: 'LOCATION',
          label: 'LOCATION',
          placeholder: 'SELECT_LOCATION',
          control: 'select',
          options: places,
          locked: ({ ROUTE }) => ROUTE === WITHOUT_PLACE,
        },
        {
          name: 'ADMINISTERED_BY',
          label: 'ADMINISTERED_BY',
          placeholder: 'SELECT_WORKER',
          control: 'select',
          options: workers,
        },
        fields.payment,
        fields.cost,
        fields.agent,
        notesField,
      ]}
      activity={(values, animals) => {
        const done = withCurrentTime(values.TREATMEANT_DATE);
        // The form does not ask for the name, where it was given and by whom.
        const unasked = [
          values.TREATMEANT_NAME,
          selectedName(places, values.LOCATION),
          selectedName(workers, values.ADMINISTERED_BY),
        ];
        const said = [unasked.filter(Boolean).join(', '), values.NOTES].filter(Boolean).join('\n');
        const answers = {
          ActivityDate: done.toISOString(),
          ActivityMedicationId: values.MEDICATION,
          ActivityDiagnosisId: values.DIAGNOSIS,
          Dosage: values.DOSAGE,
          ActivityTreatmentRouteId: values.ROUTE,
          PaymentDate: values.PAYMENT_DATE.toISOString(),
          FinanceAgentId: values.FINANCE_AGENT_ID,
          Notes: said,
        };
        return {
          animals,
          activityDate: done,
          movementDate: done,
          formDataKey: activityKinds.treatment.formKey,
          activityFormData: [
            ...Object.entries(answers).map(([dataKey, answer]) => ({
              dataKey,
              dataValue: answer || null,
            })),
            { dataKey: 'Cost', dataValue: shared(values).cost },
          ],
          notes: said,
          money: book(values),
        };
      }}
    />
  );
}
