import { eq, inArray } from 'drizzle-orm';
import { activityById, activityKinds } from '@/constants/activities';
import type { ListKind } from '@/constants/listKinds';
import { enums, forms } from '@/database/tables/lists';
import type { Translate } from '@/localization/translationKey';
import type { Activity, LatestActivity, ListValue } from '@/store/rows';
import { parseJsonOr } from '@/utils/parseJsonOr';
import type { Units } from '../../animals/animalCardLines';
import { AnimalManager } from '../../animals/tableManager';
import { FormManager } from '../../forms/tableManager';
import { getEnumsRecord } from '../../lists/listValues';
import { ListValueManager } from '../../lists/tableManager';
import { type ActivityDetail, getActivityDetail } from '../activityRows';
import { ActivityTypeManager } from '../activityTypes';
import { getRecorderName } from '../history';
import { type ActivityFact, type TextSources, textsOfKind } from './activityTexts';
import { getCurrentNames } from './currentNames';
import { defaultTreatmentForm } from './defaultTreatmentForm';
import { labelledAnswers, listsInForm } from './formAnswers';

/** The details that the user sees after opening an activity. */
interface ActivityDetails {
  animals: Extract<ActivityDetail, { visualId: unknown }>[];
  facts: ActivityFact[];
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
 * activity is stored as a treatment, so the form is found by the activity type instead of by
 * `formDataKey`.
 */
async function findForm({ activityTypeId, formDataKey }: FormActivity) {
  const type = activityById(activityTypeId)
    ? undefined
    : await ActivityTypeManager.byServerId(activityTypeId ?? 0);
  const key = type?.formKey || formDataKey || '';
  const form = await FormManager.first(eq(forms.dataKey, key));
  return form ?? (key === activityKinds.treatment.formKey ? defaultTreatmentForm : undefined);
}

async function getFacts(
  row: AnyActivity,
  context: Pick<TextSources, 't' | 'units' | 'count' | 'total' | 'threeDecimals'>,
): Promise<ActivityFact[]> {
  if ('activityFormData' in row) {
    const form = await findForm(row);
    if (!form) return [];
    const lists: ListValue[] = await ListValueManager.where(
      inArray(enums.entityType, listsInForm(form) as ListKind[]),
    );
    return labelledAnswers(row.activityFormData ?? [], form, { ...context, lists });
  }
  const [names, agent, mates] = await Promise.all([
    getCurrentNames(),
    findFinanceAgent(row),
    AnimalManager.byServerIds([...parseJsonOr<number[]>(row.bull, []), row.donorCow ?? 0]),
  ]);
  const sources = { ...names, ...context, mates, agent: agent?.name };
  return (
    textsOfKind(row)
      ?.facts(row, sources)
      .filter((fact) => !!fact) ?? []
  );
}

/** Returns the details of an activity, either for all of its animals or for a single animal. */
export async function getActivityDetails(
  opened: Activity | LatestActivity,
  t: Translate,
  units: Units,
  { threeDecimals }: Pick<TextSources, 'threeDecimals'> = {},
): Promise<ActivityDetails> {
  const isBatch = 'TableName' in opened;
  const rows: AnyActivity[] = isBatch ? await getActivityDetail(opened) : [opened];
  const [first] = rows;
  const total = rows.reduce((sum, row) => sum + Number(row.weight ?? row.salePrice ?? 0), 0);
  return {
    animals: isBatch ? (rows as ActivityDetail[]).filter((row) => 'visualId' in row) : [],
    facts: first
      ? await getFacts(first, { t, units, count: rows.length, total, threeDecimals })
      : [],
    notes: (isBatch ? opened.notes : first?.notes) ?? first?.notes ?? '',
    recorder: first && (await getRecorderName(first)),
    recorded: opened.activityCreatedOn ?? 0,
  };
}
