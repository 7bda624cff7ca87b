import type { ActivityKind } from '@/constants/activities';
import { type AgentKey, financeRecordOf, type KindWithMoney } from '@/core/finance/fromActivity';
import type { NewFinance } from '@/core/finance/mapping';
import type { FormEntry } from '@/database/tables/jsonTypes';
import type { FormDefinition } from '@/store/rows';
import type { DateValue } from '@/utils/dates';

type Answers = readonly FormEntry[];

interface FormKindOptions {
  date: 'now' | 'dayAtThisTime' | 'picked';
  /** Marks as done what it was opened from: an alert, the tracker, a task. */
  finishesTask?: true;
  /** Totals that are shared among the animals before they are stored. */
  dividedFields?: readonly (keyof typeof shareOf)[];
  /** What this kind keeps besides its answers. */
  extraProperties?: (answers: FormEntry[], definition: FormDefinition) => object;
  toFinanceRecord?: (
    answers: Answers,
    count: number,
    administrator: string,
  ) => NewFinance | undefined;
}

const answer = (answers: Answers, key: string) =>
  answers.find(({ dataKey }) => dataKey === key)?.dataValue;

const inCents = (amount: number) => Math.round(amount * 100);

/** How a total is written for one of the animals: together they have what was typed. */
const shareOf = {
  Cost: (total: number, count: number) => String(total / count),
  QuantityFeed(total: number, count: number) {
    const short = (total / count).toFixed(3);
    return inCents(Number(short) * count) === inCents(total) ? short : String(total / count);
  },
};

export function valuePerAnimal(
  field: keyof typeof shareOf,
  values: Record<string, unknown>,
  count: number,
) {
  const typed = values[field];
  const total = Number(typed ?? 0);
  return !count || Number.isNaN(total) ? typed : shareOf[field](total, count);
}

/** What the animals cost together. */
const costOf =
  (kind: KindWithMoney): FormKindOptions['toFinanceRecord'] =>
  (answers, count, administrator) =>
    financeRecordOf(kind, {
      amount: Number(answer(answers, 'Cost')) * count,
      date: answer(answers, 'PaymentDate') as DateValue,
      agent: answer(answers, 'FinanceAgentId') as AgentKey,
      administrator,
    });

const options = {
  observation: { date: 'picked', finishesTask: true },
  breedingSoundnessExam: { date: 'dayAtThisTime', finishesTask: true },
  recordHeat: { date: 'dayAtThisTime', finishesTask: true },
  semenCollection: {
    date: 'dayAtThisTime',
    finishesTask: true,
    // The breeding form offers a bull's containers by these.
    extraProperties: (answers) => ({
      containerId: String(answer(answers, 'SemenContainerId') ?? ''),
      container: answer(answers, 'SemenContainerName') ?? '',
    }),
  },
  milkingSession: { date: 'now' },
  milkEvaluation: { date: 'now' },
  vaccination: { date: 'now' },
  bodyConditionScore: { date: 'now' },
  withdrawal: { date: 'dayAtThisTime' },
  feeding: {
    date: 'picked',
    finishesTask: true,
    dividedFields: ['QuantityFeed', 'Cost'],
    toFinanceRecord: costOf('feeding'),
  },
  treatment: {
    date: 'picked',
    finishesTask: true,
    dividedFields: ['Cost'],
    toFinanceRecord: costOf('treatment'),
  },
  replacementHeifer: {
    date: 'picked',
    finishesTask: true,
    // The back end reads the last one.
    extraProperties(answers, { forms }) {
      const type = forms?.flat().find(({ dataKey }) => dataKey === 'PromotionTypeId');
      if (!type) return {};
      const entry = { dataKey: 'PromotionTypeId', dataValue: type.defaultValueInt ?? null };
      return { activityFormData: [...answers, entry] };
    },
  },
} as const satisfies Partial<Record<ActivityKind, FormKindOptions>>;

export type FormKind = keyof typeof options;

/** How the activities differ whose forms the back end defines. */
export const formKindOptions: Readonly<Record<FormKind, FormKindOptions>> = options;
