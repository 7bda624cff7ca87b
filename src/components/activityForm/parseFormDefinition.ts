import { ActivityAttachmentIds } from '@/constants/activities';
import { validFields } from '@/core/forms/validFields';
import type { FormField } from '@/database/tables/jsonTypes';
import type { FormDefinition } from '@/store/rows';
import { fieldsInFormula } from '@/utils/formula';
import {
  type CheckedRules,
  fieldTypeOf,
  formVariantOf,
  type InputKind,
  inputKindOf,
  type ValueSource,
} from './fieldTypes';

/** A field as its form asks for it. */
export interface Question extends FormField {
  input: InputKind | 'dateRange';
  checks: CheckedRules;
  /** Whose values it offers, if users may add to them. */
  valueSource?: ValueSource;
  /** Days after today can be chosen. */
  allowFuture: boolean;
  /** The activity that is recorded, where the form serves any. */
  activityKey?: string | null;
}

export interface ParsedForm {
  /** All fields in the order in which their answers are stored. */
  fields: FormField[];
  /** What is asked, in the order in which it is drawn. */
  groups: Question[][];
  /** The fields of the group that is drawn first, which formulas read. */
  leading: ReadonlySet<string>;
  formulas: FormField[];
}

/** Equal places keep their order; fields without one come last. */
const inPlace = <Item>(items: Item[], place: (item: Item) => number | null | undefined) =>
  [...items].sort(
    (a, b) => (place(a) ?? Number.MAX_SAFE_INTEGER) - (place(b) ?? Number.MAX_SAFE_INTEGER),
  );

const sortByGroupAndSortByOrder = (groups: FormField[][]): FormField[][] =>
  inPlace(groups, ([first]) => first?.groupOrder).map((group) =>
    inPlace(group, ({ sortOrder }) => sortOrder),
  );

/** Whether the form itself leaves no way to an answer. */
function isOutOfReach(field: FormField, leading: ReadonlySet<string>): boolean {
  const input = inputKindOf(field);
  const names = input === 'formula' ? fieldsInFormula(field.formulaExpression ?? '') : [];
  return (
    field.disabled ||
    (input === 'select' && field.selectionValues.length === 0) ||
    (input === 'formula' && !(names.length > 0 && names.every((name) => leading.has(name))))
  );
}

/** The field as a question, unless this form never draws it. */
function questionOf(field: FormField, formKey: string, leading: ReadonlySet<string>): Question[] {
  const { select, selectMany, special, allowFuture: future = false } = formVariantOf(formKey);
  const type = fieldTypeOf(field);
  if (!type || field.isHidden || field.dataKey === ActivityAttachmentIds) return [];
  const { input, checks } = type;
  if ((input === 'dateTime' || input === 'formula') && input !== special) return [];
  const sources: Partial<Record<InputKind, ValueSource>> = { select, selectMany };
  const grows = field.allowAddMore && field.entityType ? sources[input] : undefined;
  const isRange = Boolean(field.type) && (input === 'date' || input === 'dateTime');
  return [
    {
      ...field,
      // What nobody can answer must not keep the rest from being saved.
      rules: field.rules.filter(
        ({ name }) => name.toLowerCase() !== 'required' || grows || !isOutOfReach(field, leading),
      ),
      input: isRange ? 'dateRange' : input,
      checks: grows ? 'required' : checks,
      valueSource: grows,
      allowFuture: future,
    },
  ];
}

/** What a form has to know of its definition. */
export function parseFormDefinition({
  dataKey,
  forms,
}: Pick<FormDefinition, 'dataKey' | 'forms'>): ParsedForm {
  const stored = validFields(forms).filter((group) => group.length > 0);
  const groups = sortByGroupAndSortByOrder(stored);
  const leading = new Set(groups[0]?.map((field) => field.dataKey));
  return {
    fields: stored.flat(),
    groups: groups
      .map((group) => group.flatMap((field) => questionOf(field, dataKey, leading)))
      .filter((group) => group.length > 0),
    leading,
    formulas:
      formVariantOf(dataKey).special === 'formula'
        ? stored
            .flat()
            .filter((field) => inputKindOf(field) === 'formula' && field.formulaExpression)
        : [],
  };
}
