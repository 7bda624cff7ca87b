import { useEffect, useState } from 'react';
import type { FieldValues, UseFormSubscribe } from 'react-hook-form';
import { changedFields } from '@/utils/mergeChanges';
import { stringIsEmpty } from '@/utils/texts';

/** Compares the values of a form. All kinds of empty values are equal, because controls use different ones. */
const isChanged = (defaultValues: FieldValues, values: FieldValues) =>
  Object.entries(changedFields(defaultValues, values)).some(
    ([name, value]) => !(stringIsEmpty(value) && stringIsEmpty(defaultValues[name])),
  );

/**
 * Returns whether a form's values differ from its default values:
 * `useLeaveGuard({ unsaved: useFormChanged(form) })`
 */
export function useFormChanged<Values extends FieldValues>({
  subscribe,
}: {
  subscribe: UseFormSubscribe<Values>;
}): boolean {
  const [changed, setChanged] = useState(false);
  useEffect(
    () =>
      subscribe({
        // If only the default values change, the form reports a change of `isDirty` but none of the values.
        formState: { values: true, isDirty: true },
        callback: ({ values, defaultValues = {} }) => setChanged(isChanged(defaultValues, values)),
      }),
    [subscribe],
  );
  return changed;
}
