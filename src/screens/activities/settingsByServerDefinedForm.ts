import type { ActivityKind } from '@/constants/activityKinds';
import {
  type ActivityKindWithPayment,
  createFinanceRecordOfActivity,
  type FinanceAgentChoice,
} from '@/core/finance/financeRecordOfActivity';
import type { NewFinanceRecord } from '@/core/finance/mapping';
import type { FormEntry } from '@/database/tables/jsonColumnContents';
import type { FormDefinition } from '@/store/recordTypes';
import type { DateValue } from '@/utils/parseDates';

type Answers = readonly FormEntry[];

interface FormKindOptions {
  date: 'now' | 'dayAtThisTime' | 'picked';
  /**
   * Form fields in which the user enters a total for all animals. Each animal's share is stored.
   */
  dividedFields?: readonly (keyof typeof divideTotal)[];
  /** Form fields in which the user enters the amount of one animal. Each animal gets this amount. */
  fieldsPerAnimal?: readonly string[];
  /** Returns additional properties of the activity, calculated from the answers in its form. */
  extraProperties?: (answers: FormEntry[], definition: FormDefinition) => object;
  toFinanceRecord?: (
    answers: Answers,
    count: number,
    administrator: string,
  ) => NewFinanceRecord | undefined;
}

const findAnswer = (answers: Answers, key: string) =>
  answers.find(({ dataKey }) => dataKey === key)?.dataValue;

const inCents = (amount: number) => Math.round(amount * 100);

/**
 * Functions that divide a total equally among animals. Feed quantities are rounded to three
 * decimals, unless the rounded shares would no longer add up to the total.
 */
const divideTotal = {
  Cost: (total: number, count: number) => String(total / count),
  QuantityFeed(total: number, count: number) {
    const short = (total / count).toFixed(3);
    return inCents(Number(short) * count) === inCents(total) ? short : String(total / count);
  },
};

export function divideTotalAmongAnimals(
  field: keyof typeof divideTotal,
  values: Record<string, unknown>,
  count: number,
) {
  const entered = values[field];
  const total = Number(entered ?? 0);
  return !count || Number.isNaN(total) ? entered : divideTotal[field](total, count);
}

/**
 * Creates the finance record for the cost of an activity. The form's answers contain the cost per
 * animal, so it is multiplied by the number of animals.
 */
const toExpense =
  (kind: ActivityKindWithPayment): FormKindOptions['toFinanceRecord'] =>
  (answers, count, administrator) =>
    createFinanceRecordOfActivity(kind, {
      amount: Number(findAnswer(answers, 'Cost')) * count,
      date: findAnswer(answers, 'PaymentDate') as DateValue,
      agent: findAnswer(answers, 'FinanceAgentId') as FinanceAgentChoice,
      administrator,
    });

const options = {
  observation: { date: 'picked' },
  breedingSoundnessExam: { date: 'dayAtThisTime' },
  recordHeat: { date: 'dayAtThisTime' },
  semenCollection: {
    date: 'dayAtThisTime',
    // Stores which container holds the bull's semen, so that the app can offer this container when
    // a breeding is recorded.
    extraProperties: (answers) => ({
      containerId: String(findAnswer(answers, 'SemenContainerId') ?? ''),
      container: findAnswer(answers, 'SemenContainerName') ?? '',
    }),
  },
  milkingSession: { date: 'now', fieldsPerAnimal: ['MilkYield', 'MilkConsumed'] },
  milkEvaluation: { date: 'now' },
  vaccination: { date: 'now' },
  bodyConditionScore: { date: 'now' },
  withdrawal: { date: 'dayAtThisTime' },
  feeding: {
    date: 'picked',
    dividedFields: ['QuantityFeed', 'Cost'],
    toFinanceRecord: toExpense('feeding'),
  },
  treatment: {
    date: 'picked',
    dividedFields: ['Cost'],
    toFinanceRecord: toExpense('treatment'),
  },
  replacementHeifer: {
    date: 'picked',
    // Repeats the field for the type of promotion at the end of the answers, with its default
    // value. If a field has several answers, the server uses the last one.
    extraProperties(answers, { forms }) {
      const type = forms?.flat().find(({ dataKey }) => dataKey === 'PromotionTypeId');
      if (!type) return {};
      const entry = { dataKey: 'PromotionTypeId', dataValue: type.defaultValueInt ?? null };
      return { activityFormData: [...answers, entry] };
    },
  },
} as const satisfies Partial<Record<ActivityKind, FormKindOptions>>;

export type ServerDefinedFormKind = keyof typeof options;

/**
 * Settings for each kind of activity whose form is defined by the server, such as how its date is
 * stored.
 */
export const settingsByServerDefinedForm: Readonly<Record<ServerDefinedFormKind, FormKindOptions>> =
  options;
