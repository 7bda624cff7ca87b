import { repairServerDefinedFormFields } from '@/core/forms/formFields';
import type { FormField } from '@/database/tables/jsonColumnContents';
import type { FormDefinition } from '@/store/recordTypes';
import { getFieldsInFormula } from '@/utils/fieldFormula';
import {
  type CheckedRules,
  getFieldSettingsOfForm,
  getInputAndChecks,
  type InputKind,
  inputKindOf,
  type ValueSource,
} from './inputsByFieldTypeAndForm';

/**
 * Name of the form field for the pictures and files of an activity. Forms that the server defines
 * do not show an input for it.
 */
const ActivityAttachmentIds = 'ActivityAttachmentIds';

/** A field that the form shows to the user. */
export interface FormQuestion extends FormField {
  input: InputKind | 'dateRange';
  checks: CheckedRules;
  /**
   * Where the app stores a value that users add to the options of this field. Undefined if they
   * can't add any.
   */
  valueSource?: ValueSource;
  /** Lets users select dates after today. */
  allowFuture: boolean;
  /** The activity that the user records, if the form serves several activities. */
  activityKey?: string | null;
}

export interface ParsedForm {
  /** All fields of the form, in the order in which their values are stored. */
  fields: FormField[];
  /** The fields that the form shows, in groups and in display order. */
  groups: FormQuestion[][];
  /** Keys of the fields in the first group. Formulas can only use these fields. */
  firstGroupKeys: ReadonlySet<string>;
  formulas: FormField[];
}

/**
 * Sorts items by their position. Items with the same position keep their order, and items without a
 * position come last.
 */
const sortByPosition = <Item>(
  items: Item[],
  positionOf: (item: Item) => number | null | undefined,
) =>
  [...items].sort(
    (a, b) =>
      (positionOf(a) ?? Number.MAX_SAFE_INTEGER) - (positionOf(b) ?? Number.MAX_SAFE_INTEGER),
  );

const sortByGroupAndSortByOrder = (groups: FormField[][]): FormField[][] =>
  sortByPosition(groups, ([first]) => first?.groupOrder).map((group) =>
    sortByPosition(group, ({ sortOrder }) => sortOrder),
  );

/**
 * Returns whether users can't fill a field, because it is disabled, has an empty list, or has a
 * formula that can't be calculated.
 */
function cannotBeFilled(field: FormField, firstGroupKeys: ReadonlySet<string>): boolean {
  const input = inputKindOf(field);
  const names = input === 'formula' ? getFieldsInFormula(field.formulaExpression ?? '') : [];
  return (
    field.disabled ||
    (input === 'select' && field.selectionValues.length === 0) ||
    (input === 'formula' && !(names.length > 0 && names.every((name) => firstGroupKeys.has(name))))
  );
}

/**
 * Converts a field of the form definition to a `FormQuestion`, which is a field that the form
 * shows. Returns an empty list if the form never shows the field.
 */
function toQuestions(
  field: FormField,
  formKey: string,
  firstGroupKeys: ReadonlySet<string>,
): FormQuestion[] {
  const { select, selectMany, special, allowFuture = false } = getFieldSettingsOfForm(formKey);
  const type = getInputAndChecks(field);
  if (!type || field.isHidden || field.dataKey === ActivityAttachmentIds) return [];
  const { input, checks } = type;
  if ((input === 'dateTime' || input === 'formula') && input !== special) return [];
  const sources: Partial<Record<InputKind, ValueSource>> = { select, selectMany };
  const valueSource = field.allowAddMore && field.entityType ? sources[input] : undefined;
  const isRange = Boolean(field.type) && (input === 'date' || input === 'dateTime');
  return [
    {
      ...field,
      // A field that users can't fill is never required, because they could not save the form.
      rules: field.rules.filter(
        ({ name }) =>
          name.toLowerCase() !== 'required' ||
          valueSource ||
          !cannotBeFilled(field, firstGroupKeys),
      ),
      input: isRange ? 'dateRange' : input,
      checks: valueSource ? 'required' : checks,
      valueSource,
      allowFuture,
    },
  ];
}

/** Prepares a form definition from the server for showing, validating and storing the form. */
export function parseFormDefinition({
  dataKey,
  forms,
}: Pick<FormDefinition, 'dataKey' | 'forms'>): ParsedForm {
  const validGroups = repairServerDefinedFormFields(forms).filter((group) => group.length > 0);
  const groups = sortByGroupAndSortByOrder(validGroups);
  const firstGroupKeys = new Set(groups[0]?.map((field) => field.dataKey));
  return {
    fields: validGroups.flat(),
    groups: groups
      .map((group) => group.flatMap((field) => toQuestions(field, dataKey, firstGroupKeys)))
      .filter((group) => group.length > 0),
    firstGroupKeys,
    formulas:
      getFieldSettingsOfForm(dataKey).special === 'formula'
        ? validGroups
            .flat()
            .filter((field) => inputKindOf(field) === 'formula' && field.formulaExpression)
        : [],
  };
}
