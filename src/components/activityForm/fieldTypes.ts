import type { FormField } from '@/database/tables/jsonTypes';

/** Which of a field's rules are checked. */
export type CheckedRules = 'all' | 'required' | 'none';

/** What the number of a field's type stands for. */
const fieldTypes = {
  1: { input: 'text', checks: 'all' },
  2: { input: 'pills', checks: 'none' },
  3: { input: 'select', checks: 'all' },
  4: { input: 'number', checks: 'all' },
  5: { input: 'decimal', checks: 'all' },
  6: { input: 'date', checks: 'all' },
  7: { input: 'notes', checks: 'none' },
  12: { input: 'selectMany', checks: 'none' },
  13: { input: 'pillsMany', checks: 'none' },
  18: { input: 'dateTime', checks: 'all' },
  19: { input: 'formula', checks: 'all' },
} as const satisfies Record<number, { input: string; checks: CheckedRules }>;

type FieldType = keyof typeof fieldTypes;
export type InputKind = (typeof fieldTypes)[FieldType]['input'];

/** Nothing for a type that is yet to be invented. */
export const fieldTypeOf = ({ fieldTypeId }: Pick<FormField, 'fieldTypeId'>) =>
  fieldTypes[fieldTypeId as FieldType] as (typeof fieldTypes)[FieldType] | undefined;

export const inputKindOf = (field: Pick<FormField, 'fieldTypeId'>) => fieldTypeOf(field)?.input;

/** Whose values a list offers that users may add to: all of the ranch's, or the form's own. */
export type ValueSource = 'ranch' | 'form';

/** How the forms of single activities differ. */
interface Variant {
  /** For lists to choose one from, and many. Without a source nothing can be added. */
  select: ValueSource;
  selectMany?: ValueSource;
  /** Inputs that only some forms have. */
  special?: 'dateTime' | 'formula';
  /** Days after today can be chosen. */
  allowFuture?: true;
}

const milk: Variant = { select: 'form', selectMany: 'form', special: 'formula' };

const variants: Record<string, Variant> = {
  ObservationActivityForm: { select: 'ranch', selectMany: 'ranch', special: 'dateTime' },
  BreedingSoundnessExam: { select: 'ranch' },
  RecordHeatActivityForm: { select: 'form', selectMany: 'ranch' },
  SemenCollectionActivityForm: { select: 'ranch', selectMany: 'ranch' },
  MilkingSessionActivityForm: milk,
  MilkEvaluationActivityForm: milk,
  BodyConditionScoreActivityForm: milk,
  VaccinationActivityForm: {
    select: 'ranch',
    selectMany: 'form',
    special: 'formula',
    allowFuture: true,
  },
  WithdrawalActivityForm: { select: 'form', selectMany: 'form' },
};

/** Feeding, promotion, treatment, and whatever the back end invents. */
const general: Variant = { select: 'ranch', special: 'dateTime', allowFuture: true };

export const formVariantOf = (formKey: string): Variant => variants[formKey] ?? general;
