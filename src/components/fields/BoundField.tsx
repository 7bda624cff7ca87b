import type { ReactNode } from 'react';
import {
  type Control,
  type ControllerProps,
  type FieldPath,
  type FieldPathValue,
  type FieldValues,
  useController,
} from 'react-hook-form';

interface Bound<Value> {
  value: Value;
  onChange: (value: Value) => void;
  onBlur: () => void;
  error: string | undefined;
  required: boolean;
}

interface Props<Values extends FieldValues, Name extends FieldPath<Values>> {
  control: Control<Values>;
  name: Name;
  rules?: ControllerProps<Values, Name>['rules'];
  children: (field: Bound<FieldPathValue<Values, Name>>) => ReactNode;
}

/** Joins a control with a form: `<BoundField control={control} name="email" rules={{ required: t('REQUIRED') }}>{(field) => <TextField label={t('EMAIL')} {...field} />}</BoundField>` */
export function BoundField<Values extends FieldValues, Name extends FieldPath<Values>>({
  control,
  name,
  rules,
  children,
}: Props<Values, Name>) {
  const { field, fieldState } = useController({ control, name, rules });
  return children({
    value: field.value,
    onChange: field.onChange,
    onBlur: field.onBlur,
    error: fieldState.error?.message,
    required: Boolean(rules?.required),
  });
}
