import type { ListKind } from '@/constants/choiceLists';
import type { FormField } from '@/database/tables/jsonColumnContents';
import type { TranslationKey } from '@/localization/translationKey';

const TEXT = 1;
const CHOICE = 3;
const DECIMAL = 5;
const DATE = 6;

const field = (
  dataKey: string,
  name: TranslationKey,
  fieldTypeId: number,
  more: { entityType?: ListKind; rules?: FormField['rules'] } = {},
): FormField => ({
  ...{ dataKey, name, fieldTypeId, placeholder: '', groupOrder: 1, sortOrder: 1 },
  ...{ rules: [], selectionValues: [], ...more },
});

/** The form with which the app shows treatments if the server has not sent a treatment form. */
export const fallbackTreatmentForm = {
  forms: [
    [
      field('ActivityDate', 'TREATMEANT_DATE', DATE),
      field('ActivityMedicationId', 'MEDICATION', CHOICE, { entityType: 'ActivityMedication' }),
      field('ActivityDiagnosisId', 'DIAGNOSIS', CHOICE, { entityType: 'ActivityDiagnosis' }),
      field('Dosage', 'DOSAGE', TEXT),
      field('ActivityTreatmentRouteId', 'ROUTE', CHOICE, { entityType: 'ActivityRoute' }),
      field('PaymentDate', 'PAYMENT_DATE', DATE),
      field('Cost', 'TREATMENT_COST', DECIMAL, {
        rules: [{ name: 'isAverageField', isAverageField: true }],
      }),
      field('FinanceAgentId', 'FINANCE_AGENT_ID', CHOICE, { entityType: 'FinanceVendor' }),
    ],
  ],
};
