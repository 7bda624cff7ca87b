import { useEffect, useRef } from 'react';
import { type Resolver, useForm } from 'react-hook-form';
import { Keyboard, type ScrollViewInstance, type ViewInstance } from 'react-native';
import { useTranslate } from '@/localization/i18n';
import type { FormDefinition } from '@/store/rows';
import { space } from '../theme';
import { toActivityFormData } from './answers';
import { oddities } from './oddities';
import { readForm } from './readForm';
import { faultOf, shownQuestions, type Values } from './rules';
import { faultText } from './texts';
import { settled, startValues } from './values';

/**
 * A form that is filled, drawn by `ActivityForm`. It keeps what was answered when `definition`
 * changes, such as after an option was added.
 *
 * `const form = useActivityForm(definition)`, `<Screen scrollRef={form.scrollRef}>`,
 * `<FormButtons onSave={form.submit(async (values) => save(form.answers(values)))} … />`
 */
export function useActivityForm(definition: FormDefinition) {
  const t = useTranslate();
  const read = readForm(definition);
  const resolver: Resolver<Values> = (values) => {
    const faults = shownQuestions(read, values).flatMap((question) => {
      const fault = faultOf(question, values[question.dataKey]);
      return fault ? [[question.dataKey, { type: fault.rule, message: faultText(t, fault) }]] : [];
    });
    return faults.length > 0
      ? { values: {}, errors: Object.fromEntries(faults) }
      : { values, errors: {} };
  };
  const { control, subscribe, getValues, setValue, handleSubmit } = useForm<Values>({
    defaultValues: startValues(read),
    resolver,
    shouldFocusError: false,
  });

  useEffect(() => {
    let settling = false;
    return subscribe({
      formState: { values: true },
      callback({ values, isSubmitted }) {
        if (settling) return;
        settling = true;
        for (const [key, value] of Object.entries(settled(read, values))) {
          if (value !== values[key]) setValue(key, value, { shouldValidate: isSubmitted });
        }
        settling = false;
      },
    });
  }, [read, subscribe, setValue]);

  const strange = oddities(read).join('\n');
  useEffect(() => {
    if (strange)
      console.warn(`The form ${definition.dataKey} holds what cannot be used:\n${strange}`);
  }, [definition.dataKey, strange]);

  /** Fields whose answers are followed by the names of what was chosen. */
  const named = useRef(new Set<string>());
  const inputs = useRef(new Map<string, ViewInstance>());
  const scrollRef = useRef<ScrollViewInstance>(null);

  const focus = (dataKey: string) => inputs.current.get(dataKey)?.focus();
  const scrollTo = (dataKey: string) => {
    const scroll = scrollRef.current;
    const content = scroll?.getInnerViewRef();
    if (!content) return;
    const input = inputs.current.get(dataKey);
    input?.measureLayout(content, (_left, top) => scroll?.scrollTo({ y: top - space.xxl }));
  };

  return {
    definition,
    read,
    control,
    getValues,
    named,
    inputs,
    scrollRef,
    focus,
    /** Saves once everything is right; else it shows the first thing that is not. */
    submit: (save: (values: Values) => unknown) =>
      handleSubmit(
        (values) => {
          Keyboard.dismiss();
          return save(values);
        },
        (errors) => {
          const wrong = shownQuestions(read, getValues()).find(({ dataKey }) => errors[dataKey]);
          if (!wrong) return;
          focus(wrong.dataKey);
          scrollTo(wrong.dataKey);
        },
      ),
    /** The `activityFormData` of an activity. */
    answers: (values: Values) => toActivityFormData(read, values, named.current),
  };
}

export type ActivityFormState = ReturnType<typeof useActivityForm>;
