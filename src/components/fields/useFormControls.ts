import { useRef } from 'react';
import { type FieldValues, type UseFormProps, useForm } from 'react-hook-form';
import { Keyboard, type ScrollViewInstance, type ViewInstance } from 'react-native';
import { focusOn } from '@/platform/focus';
import { size } from '../theme';

/**
 * What every form can do, whoever says what stands in it: keep its values, lead from field to field,
 * and take people to the first thing that is wrong. `inOrder` names the fields as they stand.
 */
export function useFormControls<Values extends FieldValues>(
  options: UseFormProps<Values>,
  inOrder: (values: Values) => readonly string[],
) {
  const form = useForm<Values>({ ...options, shouldFocusError: false });
  const inputs = useRef(new Map<string, ViewInstance>());
  const scrollRef = useRef<ScrollViewInstance>(null);
  const focus = (name: string) => {
    const input = inputs.current.get(name);
    if (input) focusOn(input);
  };

  const scrollTo = (name: string) => {
    const scroll = scrollRef.current;
    const content = scroll?.getInnerViewRef();
    if (!content) return;
    const input = inputs.current.get(name);
    // Its label stands above it.
    input?.measureLayout(content, (_left, top) => scroll?.scrollTo({ y: top - size.touch }));
  };

  return {
    ...form,
    scrollRef,
    focus,
    /** Every field hands over its input, so that others can lead to it. */
    keepInput: (name: string) => (input: ViewInstance | null) => {
      if (input) inputs.current.set(name, input);
      else inputs.current.delete(name);
    },
    /** Saves once everything is right; else it shows the first thing that is not. */
    submit: (save: (values: Values) => unknown) =>
      form.handleSubmit(
        (values) => {
          Keyboard.dismiss();
          return save(values);
        },
        (errors) => {
          const wrong = inOrder(form.getValues()).find((name) => errors[name]);
          if (!wrong) return;
          focus(wrong);
          scrollTo(wrong);
        },
      ),
  };
}
