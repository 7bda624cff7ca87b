import { useFormFields } from '@/components/fields/FormFields';
import { findSelectedName, type ListItemKey } from '@/components/fields/listItemIdsAndNames';
import { useSelectPropsWithAddButton } from '@/components/fields/useSelectPropsWithAddButton';
import { matchesPattern, minLengthUnlessEmpty, required } from '@/components/fields/validators';
import { activityKinds } from '@/constants/activityKinds';
import { useActiveWorkers, useChoiceList, useUser } from '@/store/ranchDataHooks';
import { addCurrentTimeOfDay } from '@/utils/dateArithmetic';
import { onlyLetterAlphabetsSpaces, validInput } from '@/utils/inputPatterns';
import { useActivityParams } from '../../navigation';
import { AppDefinedActivityScreen } from '../AppDefinedActivityScreen';
import { createDateField, notesField } from '../commonActivityFields';
import { createEmptyCostValues, useCostFields } from '../useCostFields';

/**
 * Server id of the only way of giving a medicine for which users don't select a location on the
 * animal's body.
 */
const ROUTE_WITHOUT_LOCATION = 9;

const newValueRules = { minLength: 3, maxLength: 50, pattern: onlyLetterAlphabetsSpaces };

/**
 * Treatment form that the app uses if the server has sent none. It stores its values in the same
 * format as the server's form.
 */
export function Treatment() {
  const { selectedAnimals = [] } = useActivityParams();
  const user = useUser();
  const workers = useActiveWorkers();
  const routes = useChoiceList('ActivityRoute');
  const locations = useChoiceList('ActivityTreatmentLocation');
  const medications = useSelectPropsWithAddButton('ActivityMedication', {
    ...newValueRules,
    add: 'ADD_MEDICATION',
    name: 'MEDICATION',
    placeholder: 'MEDICATION_PLACEHOLDER',
    taken: 'MEDICATION_ALREADY_EXISTS',
    none: { message: 'NO_MEDICATION_YET', description: 'NO_MEDICATION_SUBTITILE' },
  });
  const diagnoses = useSelectPropsWithAddButton('ActivityDiagnosis', {
    ...newValueRules,
    add: 'ADD_DIAGNOSIS',
    name: 'DIAGNOSIS',
    placeholder: 'DIAGNOSIS_PLACEHOLDER',
    taken: 'DIAGNOSIS_ALREADY_EXISTS',
    none: { message: 'NO_DIAGNOSIS_YET', description: 'NO_DIAGNOSIS_SUBTITILE' },
  });
  const form = useFormFields({
    defaultValues: {
      TREATMEANT_DATE: new Date(),
      TREATMEANT_NAME: '',
      MEDICATION: '' as ListItemKey,
      DIAGNOSIS: '' as ListItemKey,
      DOSAGE: '',
      ROUTE: 0,
      LOCATION: 0,
      ADMINISTERED_BY: user.id,
      ...createEmptyCostValues(),
      NOTES: '',
    },
  });
  const { fields, toActivityProperties, toFinanceRecord } = useCostFields(form, {
    kind: 'treatment',
    label: 'TREATMENT_COST',
    placeholder: 'ENTER_TREATMENT_COST',
    info: ['Cost_TOOLTIP', 'Cost_TOOLTIP_BUTTON'],
    paymentDateLabel: 'PAYMENT_DATE',
    count: selectedAnimals.length,
  });
  return (
    <AppDefinedActivityScreen
      kind="treatment"
      form={form}
      fields={[
        createDateField('TREATMEANT_DATE'),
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
          // The dosage of a medicine is stored as text, because it contains a unit: "2.5 ml".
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
          alsoSets: (route) => (route === ROUTE_WITHOUT_LOCATION ? { LOCATION: 0 } : {}),
        },
        {
          name: 'LOCATION',
          label: 'LOCATION',
          placeholder: 'SELECT_LOCATION',
          control: 'select',
          options: locations,
          locked: ({ ROUTE }) => ROUTE === ROUTE_WITHOUT_LOCATION,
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
        const activityDate = addCurrentTimeOfDay(values.TREATMEANT_DATE);
        // The server has no fields for the treatment's name, its location on the body and the
        // worker, so the app stores these in the notes.
        const extraFacts = [
          values.TREATMEANT_NAME,
          findSelectedName(locations, values.LOCATION),
          findSelectedName(workers, values.ADMINISTERED_BY),
        ];
        const notes = [extraFacts.filter(Boolean).join(', '), values.NOTES]
          .filter(Boolean)
          .join('\n');
        const answers = {
          ActivityDate: activityDate.toISOString(),
          ActivityMedicationId: values.MEDICATION,
          ActivityDiagnosisId: values.DIAGNOSIS,
          Dosage: values.DOSAGE,
          ActivityTreatmentRouteId: values.ROUTE,
          PaymentDate: values.PAYMENT_DATE.toISOString(),
          FinanceAgentId: values.FINANCE_AGENT_ID,
          Notes: notes,
        };
        return {
          animals,
          activityDate,
          movementDate: activityDate,
          formDataKey: activityKinds.treatment.formKey,
          activityFormData: [
            ...Object.entries(answers).map(([dataKey, answer]) => ({
              dataKey,
              dataValue: answer || null,
            })),
            { dataKey: 'Cost', dataValue: toActivityProperties(values).cost },
          ],
          notes,
          money: toFinanceRecord(values),
        };
      }}
    />
  );
}
