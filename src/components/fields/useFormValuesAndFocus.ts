import { useCallback, useRef, useState } from 'react';
// biome-ignore lint/style/noRestrictedImports: all forms begin here.
import { type FieldValues, type UseFormProps, useForm } from 'react-hook-form';
import { Keyboard, type ScrollViewInstance, type ViewInstance } from 'react-native';
import { moveFocusToControl } from '@/platform/moveFocusToControl';
import { size } from '../theme';
import { createIdempotencyKeys } from './createIdempotencyKeys';

/**
 * The common part of all forms: holds the values, moves the focus from field to field, and scrolls
 * to the first field with an error. `fieldOrder` returns the names of the fields in display order.
 */
export function useFormValuesAndFocus<Values extends FieldValues>(
  options: UseFormProps<Values>,
  fieldOrder: (values: Values) => readonly string[],
) {
  // `formState` is not returned, because the form library changes this object in place. The React
  // Compiler doesn't notice such changes, so components would show old values.
  const { formState: _, ...form } = useForm<Values>({ ...options, shouldFocusError: false });
  const { reset: resetValues } = form;
  const [{ getIdempotencyKey, wasSent, clear: clearKeys }] = useState(createIdempotencyKeys);
  const [savedFields] = useState(() => new Set<string>());
  // This function stays the same at every rendering. Effects depend on it, and would run again if
  // it were replaced by a new function.
  const reset: typeof resetValues = useCallback(
    (...args) => {
      resetValues(...args);
      clearKeys();
      savedFields.clear();
    },
    [resetValues, clearKeys, savedFields],
  );
  const inputs = useRef(new Map<string, ViewInstance>());
  /** Functions that expand the collapsed sections of the form, by the names of their fields. */
  const sectionExpanders = useRef(new Map<string, () => void>());
  /** Name of the field that gets the focus as soon as its section has been expanded. */
  const nextFocus = useRef<string>(undefined);
  const scrollRef = useRef<ScrollViewInstance>(null);
  const focus = async (name: string) => {
    const input = inputs.current.get(name);
    if (input) await moveFocusToControl(input);
  };

  /** Scrolls to a field. `space` is the distance between the field and the top of the visible area. */
  const scrollTo = (name: string, space: number) => {
    const scroll = scrollRef.current;
    const content = scroll?.getInnerViewRef();
    if (!content) return;
    const input = inputs.current.get(name);
    input?.measureLayout(content, (_left, top) => scroll?.scrollTo({ y: top - space }));
  };

  const goTo = async (name: string) => {
    await focus(name);
    // The label above the input has to be visible, too.
    scrollTo(name, size.touch);
  };

  return {
    ...form,
    getIdempotencyKey,
    wasSent,
    /** The names of the fields that the form has already tried to save, for `getFieldsToSave`. */
    savedFields,
    /** Resets the form for the next record, which gets a new idempotency key. */
    reset,
    scrollRef,
    scrollTo,
    focus,
    sectionExpanders,
    /** Returns a ref for the input of a field, so that the form can move the focus to it. */
    registerInput: (name: string) => (input: ViewInstance | null) => {
      if (!input) return void inputs.current.delete(name);
      inputs.current.set(name, input);
      if (nextFocus.current !== name) return;
      nextFocus.current = undefined;
      goTo(name);
    },
    /** Returns a function that saves the form, or moves to the first invalid field if there is one. */
    submit: (save: (values: Values) => unknown) =>
      form.handleSubmit(
        (values) => {
          Keyboard.dismiss();
          return save(values);
        },
        (errors) => {
          const invalidField = fieldOrder(form.getValues()).find((name) => errors[name]);
          if (!invalidField) return;
          const expandSection = sectionExpanders.current.get(invalidField);
          nextFocus.current = expandSection && invalidField;
          if (expandSection) expandSection();
          else goTo(invalidField);
        },
      ),
  };
}
