import type { FormField } from '@/database/tables/jsonTypes';
import { evaluateFormula } from '@/utils/formula';
import { removeFloatError } from '@/utils/numbers';
import { stringIsEmpty } from '@/utils/texts';
import { inputKindOf } from './fieldTypes';
import type { ParsedForm } from './parseFormDefinition';
import { type Values, visibleQuestions } from './rules';

/** The options that are chosen from the start, or the first default that says anything. */
function defaultOf(field: FormField): unknown {
  const input = inputKindOf(field);
  const isMany = input === 'selectMany' || input === 'pillsMany';
  const isOne = input === 'select' || input === 'pills' || (field.isSingleValue && !isMany);
  const chosen = field.selectionValues.filter(({ selected }) => selected).map(({ id }) => id);
  if (chosen.length > 0) return isOne ? chosen[0] : chosen;
  const value = field.defaultValueString || field.defaultValueInt || field.defaultValueBool || null;
  return isMany && value !== null ? [value] : value;
}

/** When something was done is nearly always today; a date that lies ahead is nobody's guess. */
const doneToday = new Set(['ActivityDate', 'PaymentDate']);

/**
 * The values with all that follows from them: the day of the work that is asked for and still open is
 * today, and formulas have their results. One that lacks a value keeps its last result.
 */
export function withComputedValues(form: ParsedForm, given: Values, now = new Date()): Values {
  const values = { ...given };
  for (const { input, dataKey } of visibleQuestions(form, values)) {
    const isDay = input === 'date' || input === 'dateTime';
    if (isDay && doneToday.has(dataKey) && stringIsEmpty(values[dataKey])) values[dataKey] = now;
  }
  // Formulas may build on each other; those that go round in circles end here, too.
  for (const _ of form.formulas) {
    const leading = Object.fromEntries([...form.leading].map((key) => [key, values[key]]));
    for (const { dataKey, formulaExpression } of form.formulas) {
      const result = evaluateFormula(formulaExpression, leading);
      if (result !== null) values[dataKey] = String(removeFloatError(result));
    }
  }
  return values;
}

/** Every field has a value from the start, so that each gets its answer. */
export const initialFormValues = (form: ParsedForm): Values =>
  withComputedValues(
    form,
    Object.fromEntries(form.fields.map((field) => [field.dataKey, defaultOf(field)])),
  );
