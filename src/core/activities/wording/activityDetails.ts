import { eq, inArray } from 'drizzle-orm';
import { activityKinds, findActivityKindById } from '@/constants/activityKinds';
import type { ListKind } from '@/constants/choiceLists';
import { and } from '@/database/sqlConditions';
import { enums, forms } from '@/database/tables/listsAndForms';
import type { Translate } from '@/localization/translationKey';
import type { Activity, LatestActivity, ListValue } from '@/store/recordTypes';
import { parseJsonOr } from '@/utils/texts';
import type { WeightAndCurrencyUnits } from '../../animals/animalCardLines';
import { AnimalManager } from '../../animals/tableManager';
import { FormManager } from '../../forms/tableManager';
import { ListValueManager } from '../../lists/tableManagers';
import { type DetailedActivityRow, getActivityDetail } from '../activityRowsWithAnimalOrPasture';
import { ActivityTypeManager } from '../activityTypes';
import { getNameOfRecordingUser } from '../readActivityHistory';
import {
  type ActivityDetailLine,
  type ActivityTextSources,
  getActivityTextFunctions,
} from './activityTexts';
import { getCurrentRecordNames } from './currentRecordNames';
import { fallbackTreatmentForm } from './fallbackTreatmentForm';
import { getLabelledFormAnswers, getNamesOfListsInForm } from './labelledFormAnswers';

interface WithFinanceAgent {
  financeAgentId: number | null;
  financeAgentLocalId?: string | null;
}

/** Returns the vendor or customer of an activity. */
const getEnumsRecord = (
  { financeAgentId, financeAgentLocalId }: WithFinanceAgent,
  kind: 'FinanceVendor' | 'FinanceCustomer',
): Promise<ListValue | undefined> =>
  financeAgentId
    ? ListValueManager.first(and(eq(enums.entityType, kind), eq(enums.sv_id, financeAgentId)))
    : ListValueManager.byLocalId(financeAgentLocalId ?? '');

/** The details that the user sees after opening an activity. */
interface ActivityDetails {
  animals: Extract<DetailedActivityRow, { visualId: unknown }>[];
  facts: ActivityDetailLine[];
  notes: string;
  recorder?: string;
  /** When the activity was recorded. */
  recorded: number;
}

type AnyActivity = Activity & {
  weight?: string | null;
  salePrice?: string | null;
  bull?: string | null;
  donorCow?: number | null;
  financeAgentId?: number | null;
  financeAgentLocalId?: string | null;
};

type FormActivity = Extract<Activity, { activityFormData: unknown }>;

const findFinanceAgent = ({ financeAgentId, financeAgentLocalId, ...row }: AnyActivity) =>
  financeAgentId || financeAgentLocalId
    ? getEnumsRecord(
        { financeAgentId: financeAgentId ?? 0, financeAgentLocalId },
        'salePrice' in row ? 'FinanceCustomer' : 'FinanceVendor',
      )
    : undefined;

/**
 * Returns the form of an activity. If this version of the app does not know the activity type, the
 * activity is stored as a treatment, but its form is that of the activity type.
 */
async function findForm({ activityTypeId, formDataKey }: FormActivity) {
  const type = findActivityKindById(activityTypeId)
    ? undefined
    : await ActivityTypeManager.byServerId(activityTypeId ?? 0);
  const key = type?.formKey || formDataKey || '';
  const form = await FormManager.first(eq(forms.dataKey, key));
  return form ?? (key === activityKinds.treatment.formKey ? fallbackTreatmentForm : undefined);
}

async function getFacts(
  row: AnyActivity,
  context: Pick<ActivityTextSources, 't' | 'units' | 'count' | 'total' | 'threeDecimals'>,
): Promise<ActivityDetailLine[]> {
  if ('activityFormData' in row) {
    const form = await findForm(row);
    if (!form) return [];
    const lists: ListValue[] = await ListValueManager.where(
      inArray(enums.entityType, getNamesOfListsInForm(form) as ListKind[]),
    );
    return getLabelledFormAnswers(row.activityFormData ?? [], form, { ...context, lists });
  }
  const [names, agent, mates] = await Promise.all([
    getCurrentRecordNames(),
    findFinanceAgent(row),
    AnimalManager.byServerIds([...parseJsonOr<number[]>(row.bull, []), row.donorCow ?? 0]),
  ]);
  const sources = { ...names, ...context, mates, agent: agent?.name };
  return (
    getActivityTextFunctions(row)
      ?.facts(row, sources)
      .filter((fact) => !!fact) ?? []
  );
}

/** Returns the details of an activity, either for all of its animals or for a single animal. */
export async function getActivityDetails(
  opened: Activity | LatestActivity,
  t: Translate,
  units: WeightAndCurrencyUnits,
  { threeDecimals }: Pick<ActivityTextSources, 'threeDecimals'> = {},
): Promise<ActivityDetails> {
  const isBatch = 'TableName' in opened;
  const rows: AnyActivity[] = isBatch ? await getActivityDetail(opened) : [opened];
  const [first] = rows;
  const total = rows.reduce((sum, row) => sum + Number(row.weight ?? row.salePrice ?? 0), 0);
  return {
    animals: isBatch ? (rows as DetailedActivityRow[]).filter((row) => 'visualId' in row) : [],
    facts: first
      ? await getFacts(first, { t, units, count: rows.length, total, threeDecimals })
      : [],
    notes: (isBatch ? opened.notes : first?.notes) ?? first?.notes ?? '',
    recorder: first && (await getNameOfRecordingUser(first)),
    recorded: opened.activityCreatedOn ?? 0,
  };
}
