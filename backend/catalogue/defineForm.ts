import type { ListKind } from './defaultOptionLists';

/** Ids of the types of form control that the app can show. */
export const FORM_CONTROL_TYPE_IDS = {
  text: 1,
  pills: 2,
  select: 3,
  number: 4,
  decimal: 5,
  date: 6,
  notes: 7,
  selectMany: 12,
  dateTime: 18,
  formula: 19,
} as const;

export type FormControlTypeId = (typeof FORM_CONTROL_TYPE_IDS)[keyof typeof FORM_CONTROL_TYPE_IDS];

type Rule =
  | { name: 'required'; required: true }
  | { name: 'pattern'; pattern: string }
  | { name: 'max'; max: number | string }
  | { name: 'isAverageField'; isAverageField: true };

export interface FormFieldOption {
  id: number;
  name: string;
  selected: boolean;
}

export interface FormField {
  dataKey: string;
  name: string;
  placeholder: string;
  fieldTypeId: FormControlTypeId;
  rules: Rule[];
  selectionValues: FormFieldOption[];
  groupOrder: number;
  sortOrder: number;
  visibilityRules?: { dataKey: string; valueInt: number | null }[];
  isSingleValue?: boolean;
  isHidden?: boolean;
  allowAddMore?: boolean;
  /** Name of the list whose values are the options of this form field. */
  entityType?: ListKind;
  defaultValueString?: string;
  defaultValueInt?: number;
  showTooltip?: boolean;
  formulaExpression?: string;
  unit?: string;
}

export interface FormDefinition {
  id: number;
  name: string;
  description: string;
  dataKey: string;
  fields: FormField[][];
}

export type FormFieldWithoutOrder = Omit<FormField, 'groupOrder' | 'sortOrder'>;
type OptionalProperties = Partial<Omit<FormFieldWithoutOrder, 'dataKey' | 'name' | 'fieldTypeId'>>;

const required: Rule = { name: 'required', required: true };
const pattern = (pattern: string): Rule => ({ name: 'pattern', pattern });
/**
 * Rule for form fields that contain a value per animal. The app multiplies the value by the number
 * of animals to get the total.
 */
const perAnimal: Rule = { name: 'isAverageField', isAverageField: true };

/** Rule for form fields that accept a number with up to 7 digits and 3 decimals. */
const AMOUNT = pattern('^\\d{1,7}(\\.\\d{1,3})?$');
const WHOLE = pattern('^\\d{1,9}$');

export const FORM_FIELD_RULES = {
  required,
  perAnimal,
  AMOUNT,
  WHOLE,
  /**
   * Rule with the maximum value of a form field: a number, or a formula with the values of other
   * fields.
   */
  max: (max: number | string): Rule => ({ name: 'max', max }),
};

export const defineFormField = (
  input: keyof typeof FORM_CONTROL_TYPE_IDS,
  dataKey: string,
  name: string,
  {
    placeholder = `${name}_PLACEHOLDER`,
    rules = [],
    selectionValues = [],
    ...otherProperties
  }: OptionalProperties = {},
): FormFieldWithoutOrder => ({
  dataKey,
  name,
  placeholder,
  fieldTypeId: FORM_CONTROL_TYPE_IDS[input],
  rules,
  selectionValues,
  ...otherProperties,
});

/** Converts the key of a form field to its key in responses: `VaccineId` becomes `vaccineId`. */
export const toResponseKey = (dataKey: string) =>
  dataKey.charAt(0).toLowerCase() + dataKey.slice(1);

/** Defines a form. The app shows groups and fields in the given order. */
export const defineForm = (
  id: number,
  dataKey: string,
  name: string,
  ...groups: FormFieldWithoutOrder[][]
): FormDefinition => ({
  id,
  name,
  description: '',
  dataKey,
  fields: groups.map((fields, group) =>
    fields.map((field, index) => ({ ...field, groupOrder: group + 1, sortOrder: index + 1 })),
  ),
});
