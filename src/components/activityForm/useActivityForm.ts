import { useEffect, useRef } from 'react';
import type { Resolver } from 'react-hook-form';
import { useTranslate } from '@/localization/i18n';
import type { FormDefinition } from '@/store/rows';
import { useFormControls } from '../fields/useFormControls';
import { initialFormValues, withComputedValues } from './computedValues';
import { violationText } from './fieldTexts';
import { parseFormDefinition } from './parseFormDefinition';
import { dependsOnOtherFields, findRuleViolation, type Values, visibleQuestions } from './rules';
import { toActivityFormData } from './toActivityFormData';

/**
 * A form that is filled, drawn by `ActivityForm`. It keeps what was answered when `definition`
 * changes, such as after an option was added.
 *
 * `const form = useActivityForm(definition)`, `<Screen scrollRef={form.scrollRef}>`,
 * `<FormButtons onSave={form.submit(async (values) => save(form.answers(values)))} … />`
 */
export function useActivityForm(definition: FormDefinition) {
  const t = useTranslate();
  const read = parseFormDefinition(definition);
  const resolver: Resolver<Values> = (values) => {
    const faults = visibleQuestions(read, values).flatMap((question) => {
      const fault = findRuleViolation(question, values);
      return fault
        ? [[question.dataKey, { type: fault.rule, message: violationText(t, fault) }]]
        : [];
    });
    return faults.length > 0
      ? { values: {}, errors: Object.fromEntries(faults) }
      : { values, errors: {} };
  };
  const form = useFormControls<Values>(
    { defaultValues: initialFormValues(read), resolver },
    (values) => visibleQuestions(read, values).map(({ dataKey }) => dataKey),
  );
  const { subscribe, setValue, trigger } = form;

  useEffect(() => {
    const following = read.groups
      .flat()
      .filter(dependsOnOtherFields)
      .map(({ dataKey }) => dataKey);
    let settling = false;
    return subscribe({
      formState: { values: true },
      callback({ values, isSubmitted }) {
        if (settling) return;
        settling = true;
        for (const [key, value] of Object.entries(withComputedValues(read, values))) {
          if (value !== values[key]) setValue(key, value, { shouldValidate: isSubmitted });
        }
        settling = false;
        if (isSubmitted && following.length > 0) void trigger(following);
      },
    });
  }, [read, subscribe, setValue, trigger]);

  /** Fields whose answers are followed by the names of what was chosen. */
  const named = useRef(new Set<string>());

  return {
    ...form,
    definition,
    read,
    named,
    /** The `activityFormData` of an activity. */
    answers: (values: Values) => toActivityFormData(read, values, named.current),
  };
}

export type ActivityFormState = ReturnType<typeof useActivityForm>;
