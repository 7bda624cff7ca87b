import type { FormField } from '@/database/tables/jsonTypes';
import { evaluateFormula } from '@/utils/formula';
import { removeFloatError } from '@/utils/numbers';
import { stringIsEmpty } from '@/utils/texts';
import { inputKindOf } from './fieldTypes';
import type { ParsedForm } from './parseFormDefinition';
import { type Values, visibleQuestions } from './rules';

/** Returns the preselected options of a field, or else its first default value that isn't empty. */
function defaultOf(field: FormField): unknown {
  const input = inputKindOf(field);
  const isMany = input === 'selectMany' || input === 'pillsMany';
  const isOne = input === 'select' || input === 'pills' || (field.isSingleValue && !isMany);
  const chosen = field.selectionValues.filter(({ selected }) => selected).map(({ id }) => id);
  if (chosen.length > 0) return isOne ? chosen[0] : chosen;
  const value = field.defaultValueString || field.defaultValueInt || field.defaultValueBool || null;
  return isMany && value !== null ? [value] : value;
}

/** Dates that are preset to today, because activities are nearly always recorded on the same day. */
const presetToToday = new Set(['ActivityDate', 'PaymentDate']);

/**
 * Returns the values with today in empty date fields of `presetToToday`, and with the results of all
 * formulas. A formula keeps its last result while one of its values is missing.
 */
export function withComputedValues(form: ParsedForm, formValues: Values, now = new Date()): Values {
  const values = { ...formValues };
  for (const { input, dataKey } of visibleQuestions(form, values)) {
    const isDay = input === 'date' || input === 'dateTime';
    if (isDay && presetToToday.has(dataKey) && stringIsEmpty(values[dataKey]))
      values[dataKey] = now;
  }
  // Formulas can use results of other formulas. The limited number of rounds also ends circular references.
  for (const _ of form.formulas) {
    const firstGroupValues = Object.fromEntries(
      [...form.firstGroupKeys].map((key) => [key, values[key]]),
    );
    for (const { dataKey, formulaExpression } of form.formulas) {
      const result = evaluateFormula(formulaExpression, firstGroupValues);
      if (result !== null) values[dataKey] = String(removeFloatError(result));
    }
  }
  return values;
}

/** Returns the values of a new form. Every field has a value, because hidden fields are stored, too. */
export const initialFormValues = (form: ParsedForm): Values =>
  withComputedValues(
    form,
    Object.fromEntries(form.fields.map((field) => [field.dataKey, defaultOf(field)])),
  );
