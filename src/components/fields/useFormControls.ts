import { useCallback, useRef, useState } from 'react';
// biome-ignore lint/style/noRestrictedImports: all forms begin here.
import { type FieldValues, type UseFormProps, useForm } from 'react-hook-form';
import { Keyboard, type ScrollViewInstance, type ViewInstance } from 'react-native';
import { newLocalId } from '@/database/localId';
import { focusControl } from '@/platform/focusControl';
import { size } from '../theme';

/**
 * What every form can do, whoever says what stands in it: keep its values, lead from field to field,
 * and take people to the first thing that is wrong. `inOrder` names the fields as they stand.
 */
export function useFormControls<Values extends FieldValues>(
  options: UseFormProps<Values>,
  inOrder: (values: Values) => readonly string[],
) {
  // Its state changes within an object that stays the same, which compiled components never see.
  const { formState: _, ...form } = useForm<Values>({ ...options, shouldFocusError: false });
  const { reset: resetValues } = form;
  const [idempotencyKey, setIdempotencyKey] = useState(newLocalId);
  // Effects depend on it.
  const reset: typeof resetValues = useCallback(
    (...given) => {
      resetValues(...given);
      setIdempotencyKey(newLocalId());
    },
    [resetValues],
  );
  const inputs = useRef(new Map<string, ViewInstance>());
  /** What shows a field that is folded away, by the field's name. */
  const unfold = useRef(new Map<string, () => void>());
  /** The field to which somebody is led as soon as it is there. */
  const awaited = useRef<string>(undefined);
  const scrollRef = useRef<ScrollViewInstance>(null);
  const focus = (name: string) => {
    const input = inputs.current.get(name);
    if (input) focusControl(input);
  };

  const scrollTo = (name: string) => {
    const scroll = scrollRef.current;
    const content = scroll?.getInnerViewRef();
    if (!content) return;
    const input = inputs.current.get(name);
    // Its label stands above it.
    input?.measureLayout(content, (_left, top) => scroll?.scrollTo({ y: top - size.touch }));
  };

  const lead = (name: string) => {
    focus(name);
    scrollTo(name);
  };

  return {
    ...form,
    /** Begins the next record, with an idempotency key of its own. */
    reset,
    scrollRef,
    focus,
    unfold,
    /** Every field hands over its input, so that others can lead to it. */
    keepInput: (name: string) => (input: ViewInstance | null) => {
      if (!input) return void inputs.current.delete(name);
      inputs.current.set(name, input);
      if (awaited.current !== name) return;
      awaited.current = undefined;
      lead(name);
    },
    /**
     * Saves once everything is right; else it shows the first thing that is not. Every retry gets the
     * same idempotency key, so that the back end does not create a second record.
     */
    submit: (save: (values: Values, idempotencyKey: string) => unknown) =>
      form.handleSubmit(
        (values) => {
          Keyboard.dismiss();
          return save(values, idempotencyKey);
        },
        (errors) => {
          const wrong = inOrder(form.getValues()).find((name) => errors[name]);
          if (!wrong) return;
          const show = unfold.current.get(wrong);
          awaited.current = show && wrong;
          if (show) show();
          else lead(wrong);
        },
      ),
  };
}
