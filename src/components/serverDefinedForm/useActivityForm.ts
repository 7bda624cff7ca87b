import { useEffect, useRef } from 'react';
import type { Resolver } from 'react-hook-form';
import { useTranslate } from '@/localization/i18n';
import type { FormDefinition } from '@/store/recordTypes';
import { useFormValuesAndFocus } from '../fields/useFormValuesAndFocus';
import { addComputedValues, initialFormValues } from './computedValues';
import { ruleViolationText } from './fieldErrorAndHelpTexts';
import {
  dependsOnOtherFields,
  type FormValues,
  findRuleViolation,
  findVisibleQuestions,
} from './fieldRules';
import { parseFormDefinition } from './parseFormDefinition';
import { toActivityFormData } from './toActivityFormData';

/**
 * Holds the values of a form that the server defines. `ActivityForm` shows it. The values stay when
 * `definition` changes, for example because the user has added a value to a list.
 *
 * `const form = useActivityForm(definition)`, `<Screen scrollRef={form.scrollRef}>`,
 * `<FormButtons onSave={form.submit(async (values) => save(form.answers(values)))} … />`
 */
export function useActivityForm(definition: FormDefinition) {
  const t = useTranslate();
  const parsedForm = parseFormDefinition(definition);
  const resolver: Resolver<FormValues> = (values) => {
    const violations = findVisibleQuestions(parsedForm, values).flatMap((question) => {
      const violation = findRuleViolation(question, values);
      return violation
        ? [[question.dataKey, { type: violation.rule, message: ruleViolationText(t, violation) }]]
        : [];
    });
    return violations.length > 0
      ? { values: {}, errors: Object.fromEntries(violations) }
      : { values, errors: {} };
  };
  const form = useFormValuesAndFocus<FormValues>(
    { defaultValues: initialFormValues(parsedForm), resolver },
    (values) => findVisibleQuestions(parsedForm, values).map(({ dataKey }) => dataKey),
  );
  const { subscribe, setValue, trigger } = form;

  useEffect(() => {
    const dependentKeys = parsedForm.groups
      .flat()
      .filter(dependsOnOtherFields)
      .map(({ dataKey }) => dataKey);
    let updating = false;
    return subscribe({
      formState: { values: true },
      callback({ values, isSubmitted }) {
        if (updating) return;
        updating = true;
        for (const [key, value] of Object.entries(addComputedValues(parsedForm, values))) {
          if (value !== values[key]) setValue(key, value, { shouldValidate: isSubmitted });
        }
        updating = false;
        if (isSubmitted && dependentKeys.length > 0) void trigger(dependentKeys);
      },
    });
  }, [parsedForm, subscribe, setValue, trigger]);

  /**
   * Keys of the fields for which the form stores the names of the selected values in addition to
   * their ids.
   */
  const keysWithNames = useRef(new Set<string>());

  return {
    ...form,
    definition,
    parsedForm,
    keysWithNames,
    /** Converts the values to the `activityFormData` of an activity. */
    answers: (values: FormValues) => toActivityFormData(parsedForm, values, keysWithNames.current),
  };
}

export type ActivityFormState = ReturnType<typeof useActivityForm>;
