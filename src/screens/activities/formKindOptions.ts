import type { ActivityKind } from '@/constants/activities';
import { type AgentKey, financeRecordOf, type KindWithMoney } from '@/core/finance/fromActivity';
import type { NewFinance } from '@/core/finance/mapping';
import type { FormEntry } from '@/database/tables/jsonTypes';
import type { FormDefinition } from '@/store/rows';
import type { DateValue } from '@/utils/dates';

type Answers = readonly FormEntry[];

interface DrawnKindOptions {
  date: 'now' | 'dayAtThisTime' | 'picked';
  /** Marks as done what it was opened from: an alert, the tracker, a task. */
  completesOpener?: true;
  /** Totals that are shared among the animals before they are stored. */
  shares?: readonly (keyof typeof shareOf)[];
  /** What this kind keeps besides its answers. */
  extend?: (answers: FormEntry[], definition: FormDefinition) => object;
  money?: (answers: Answers, count: number, administrator: string) => NewFinance | undefined;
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
  (kind: KindWithMoney): DrawnKindOptions['money'] =>
  (answers, count, administrator) =>
    financeRecordOf(kind, {
      amount: Number(answer(answers, 'Cost')) * count,
      date: answer(answers, 'PaymentDate') as DateValue,
      agent: answer(answers, 'FinanceAgentId') as AgentKey,
      administrator,
    });

const options = {
  observation: { date: 'picked', completesOpener: true },
  breedingSoundnessExam: { date: 'dayAtThisTime', completesOpener: true },
  recordHeat: { date: 'dayAtThisTime', completesOpener: true },
  semenCollection: {
    date: 'dayAtThisTime',
    completesOpener: true,
    // The breeding form offers a bull's containers by these.
    extend: (answers) => ({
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
    completesOpener: true,
    shares: ['QuantityFeed', 'Cost'],
    money: costOf('feeding'),
  },
  treatment: {
    date: 'picked',
    completesOpener: true,
    shares: ['Cost'],
    money: costOf('treatment'),
  },
  replacementHeifer: {
    date: 'picked',
    completesOpener: true,
    // The back end reads the last one.
    extend(answers, { forms }) {
      const type = forms?.flat().find(({ dataKey }) => dataKey === 'PromotionTypeId');
      if (!type) return {};
      const entry = { dataKey: 'PromotionTypeId', dataValue: type.defaultValueInt ?? null };
      return { activityFormData: [...answers, entry] };
    },
  },
} as const satisfies Partial<Record<ActivityKind, DrawnKindOptions>>;

export type FormKind = keyof typeof options;

/** How the activities differ whose forms the back end defines. */
export const formKindOptions: Readonly<Record<FormKind, DrawnKindOptions>> = options;
