import { useEffect, useState } from 'react';
import type { FieldValues, UseFormSubscribe } from 'react-hook-form';
import { changedFields } from '@/utils/mergeChanges';
import { stringIsEmpty } from '@/utils/texts';

/** What was cleared again is as it was, whatever a control says for nothing. */
const isChanged = (opened: FieldValues, values: FieldValues) =>
  Object.entries(changedFields(opened, values)).some(
    ([name, value]) => !(stringIsEmpty(value) && stringIsEmpty(opened[name])),
  );

/** Whether a form holds something else than it opened with: `useLeaveGuard({ unsaved: useChanged(form) })` */
export function useFormChanged<Values extends FieldValues>({
  subscribe,
}: {
  subscribe: UseFormSubscribe<Values>;
}): boolean {
  const [changed, setChanged] = useState(false);
  useEffect(
    () =>
      subscribe({
        // What it opened with may change, too, and no values with it: `isDirty` tells of that.
        formState: { values: true, isDirty: true },
        callback: ({ values, defaultValues = {} }) => setChanged(isChanged(defaultValues, values)),
      }),
    [subscribe],
  );
  return changed;
}
