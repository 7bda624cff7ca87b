import { useEffect, useState } from 'react';
import type { FieldValues, UseFormSubscribe } from 'react-hook-form';
import { getChangedFields } from '@/utils/mergeConcurrentChanges';
import { stringIsEmpty } from '@/utils/texts';

/**
 * Returns whether a form's values differ from its default values. An empty text and null count as
 * equal, because form controls use different values for an empty field.
 */
const isChanged = (defaultValues: FieldValues, values: FieldValues) =>
  Object.entries(getChangedFields(defaultValues, values)).some(
    ([name, value]) => !(stringIsEmpty(value) && stringIsEmpty(defaultValues[name])),
  );

/**
 * Returns whether a form's values differ from its default values:
 * `useUnsavedChangesGuard({ unsaved: useFormChanged(form) })`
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
        // If only the default values change, the form library reports a change of `isDirty`, but
        // not of `values`. So the app observes both.
        formState: { values: true, isDirty: true },
        callback: ({ values, defaultValues = {} }) => setChanged(isChanged(defaultValues, values)),
      }),
    [subscribe],
  );
  return changed;
}
