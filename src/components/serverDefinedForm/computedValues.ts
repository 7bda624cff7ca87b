import type { FormField } from '@/database/tables/jsonColumnContents';
import { evaluateFormula } from '@/utils/fieldFormula';
import { removeFloatError } from '@/utils/numbers';
import { stringIsEmpty } from '@/utils/texts';
import { type FormValues, findVisibleQuestions } from './fieldRules';
import { inputKindOf } from './inputsByFieldTypeAndForm';
import type { ParsedForm } from './parseFormDefinition';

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

/**
 * Names of the date fields that are preset to today, because activities are nearly always recorded
 * on the same day.
 */
const presetToToday = new Set(['ActivityDate', 'PaymentDate']);

/**
 * Sets empty date fields of `presetToToday` to today, and calculates all formulas of the form.
 * While a formula needs a value that is missing, its last result stays.
 */
export function addComputedValues(
  form: ParsedForm,
  formValues: FormValues,
  now = new Date(),
): FormValues {
  const values = { ...formValues };
  for (const { input, dataKey } of findVisibleQuestions(form, values)) {
    const isDay = input === 'date' || input === 'dateTime';
    if (isDay && presetToToday.has(dataKey) && stringIsEmpty(values[dataKey]))
      values[dataKey] = now;
  }
  // A formula can use the results of other formulas, so all formulas are calculated several times.
  // The number of rounds is limited, because formulas could refer to each other in a circle.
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

/**
 * Returns the values with which a new form opens. Hidden fields have values, too, because the
 * values of all fields are stored.
 */
export const initialFormValues = (form: ParsedForm): FormValues =>
  addComputedValues(
    form,
    Object.fromEntries(form.fields.map((field) => [field.dataKey, defaultOf(field)])),
  );
