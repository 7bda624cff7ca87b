import type { FormField } from '@/database/tables/jsonColumnContents';

/** Defines which validation rules of a field are checked. */
export type CheckedRules = 'all' | 'required' | 'none';

/** For each field type of the server (`fieldTypeId`), the kind of input that the app shows. */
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

/**
 * Returns the input and the checks for a field, or undefined if this version of the app doesn't
 * know the field's type.
 */
export const getInputAndChecks = ({ fieldTypeId }: Pick<FormField, 'fieldTypeId'>) =>
  fieldTypes[fieldTypeId as FieldType] as (typeof fieldTypes)[FieldType] | undefined;

export const inputKindOf = (field: Pick<FormField, 'fieldTypeId'>) =>
  getInputAndChecks(field)?.input;

/**
 * Where the app stores a value that a user adds to the options of a field: in one of the ranch's
 * lists, or in the form definition.
 */
export type ValueSource = 'ranch' | 'form';

/** The properties in which the forms of different activities differ. */
interface FieldSettingsOfForm {
  /**
   * For fields in which users select one value: where the app stores a value that users add to the
   * options.
   */
  select: ValueSource;
  /**
   * For fields in which users select several values: where the app stores a value that users add to
   * the options. If this is undefined, users can't add values to such fields.
   */
  selectMany?: ValueSource;
  /** A kind of input that only some forms show. */
  special?: 'dateTime' | 'formula';
  /** Lets users select dates after today. */
  allowFuture?: true;
}

const milkVariant: FieldSettingsOfForm = {
  select: 'form',
  selectMany: 'form',
  special: 'formula',
};

const variants: Record<string, FieldSettingsOfForm> = {
  ObservationActivityForm: { select: 'ranch', selectMany: 'ranch', special: 'dateTime' },
  BreedingSoundnessExam: { select: 'ranch' },
  RecordHeatActivityForm: { select: 'form', selectMany: 'ranch' },
  SemenCollectionActivityForm: { select: 'ranch', selectMany: 'ranch' },
  MilkingSessionActivityForm: milkVariant,
  MilkEvaluationActivityForm: milkVariant,
  BodyConditionScoreActivityForm: milkVariant,
  VaccinationActivityForm: {
    select: 'ranch',
    selectMany: 'form',
    special: 'formula',
    allowFuture: true,
  },
  WithdrawalActivityForm: { select: 'form', selectMany: 'form' },
};

/**
 * The field settings of forms that have no settings of their own above, such as feeding and
 * treatment, and all forms that the server may add later.
 */
const defaultVariant: FieldSettingsOfForm = {
  select: 'ranch',
  special: 'dateTime',
  allowFuture: true,
};

export const getFieldSettingsOfForm = (formKey: string): FieldSettingsOfForm =>
  variants[formKey] ?? defaultVariant;
