import { type ReactNode, useEffect, useId, useRef, useSyncExternalStore } from 'react';
import {
  type DefaultValues,
  type FieldValues,
  type Path,
  type PathValue,
  type Resolver,
  useController,
} from 'react-hook-form';
import { useTranslate } from '@/localization/i18n';
import type { TranslationKey } from '@/localization/translationKey';
import {
  type ConfigurableControlProps,
  Control,
  type ControlName,
  isTextInput,
  type SharedControlProps,
} from './InputControlByKind';
import { useFormValuesAndFocus } from './useFormValuesAndFocus';
import {
  findValidationError,
  rejectInvalidAmount,
  required,
  translateValidationError,
  type ValidationError,
  type Validator,
} from './validators';

interface Row<Values extends FieldValues> {
  name: Path<Values>;
  label: TranslationKey;
  placeholder?: TranslationKey;
  /** The checks of the field's value. The form shows the error of the first check that fails. */
  checks?: readonly Validator[];
  /**
   * Returns whether the field is visible. Hidden fields are not checked, and their values are
   * submitted as empty.
   */
  shown?: (values: Values) => boolean;
  /**
   * Returns whether the field is read-only. Read-only fields are not checked and keep their values.
   */
  locked?: (values: Values) => boolean;
  trim?: boolean;
  /** Returns a text to show below the field, depending on its value. */
  hint?: (value: never) => string | undefined;
  /** Name of another field that is checked again when the value of this field changes. */
  alsoChecks?: Path<Values>;
  /**
   * Returns new values for other fields when the value of this field changes, for example to clear
   * a selection that no longer fits.
   */
  alsoSets?: (value: never, values: Values) => Partial<Values>;
}

type Controlled = {
  [Name in ControlName]: { control: Name } & ConfigurableControlProps<Name>;
}[ControlName];

/** One field of a form. The default control is a text field with one line. */
export type FieldDefinition<Values extends FieldValues> = Row<Values> &
  (
    | ({ control?: 'text'; draw?: undefined } & ConfigurableControlProps<'text'>)
    | (Controlled & { draw?: undefined })
    /** For a control that only one form uses: `draw` renders the field. */
    | { control?: undefined; draw: (field: SharedControlProps) => ReactNode }
  );

interface Options<Values extends FieldValues> {
  defaultValues: Values;
  /**
   * Checks the fields of the form at every change. By default, they are checked only after the user
   * has tried to save.
   */
  validateOnChange?: boolean;
  /** Submits the values of hidden fields, too. By default, these are submitted as empty. */
  keepHiddenValues?: boolean;
}

/**
 * An error in the form's state. The error is translated only when it is shown, because the user may
 * change the language while the form is open.
 */
interface FieldErrorState {
  type: 'check';
  error: ValidationError;
}

const emptyValueFor = (value: unknown) =>
  typeof value === 'string' ? '' : Array.isArray(value) ? [] : null;

/**
 * Holds the values of a form, whose fields are shown by `FormFields`:
 *
 * `const form = useFormFields({ defaultValues: { NAME: '' } })`, `<Screen scrollRef={form.scrollRef}>`,
 * `<FormFields form={form} fields={[{ name: 'NAME', label: 'NAME', checks: [required] }]} />`,
 * `<FormButtons onSave={form.submit(({ NAME }) => save(NAME))} … />`
 */
export function useFormFields<Values extends FieldValues>({
  defaultValues,
  validateOnChange = false,
  keepHiddenValues = false,
}: Options<Values>) {
  /** The field definitions of each `FormFields` component on the screen, by the component's id. */
  const shownFields = useRef(new Map<string, readonly FieldDefinition<Values>[]>());
  const fields = () => [...shownFields.current.values()].flat();

  const resolver: Resolver<Values> = (formValues) => {
    const values: FieldValues = { ...formValues };
    const errors: Record<string, FieldErrorState> = {};
    for (const { name, control, checks = [], shown, locked } of fields()) {
      if (shown?.(formValues) === false) {
        if (!keepHiddenValues) values[name] = emptyValueFor(formValues[name]);
      } else if (!locked?.(formValues)) {
        const all = control === 'amount' ? [rejectInvalidAmount, ...checks] : checks;
        const error = findValidationError(all, formValues[name], formValues);
        if (error) errors[name] = { type: 'check', error };
      }
    }
    return Object.keys(errors).length > 0
      ? { values: {}, errors: errors as never }
      : { values: values as Values, errors: {} };
  };

  const form = useFormValuesAndFocus<Values>(
    {
      defaultValues: defaultValues as DefaultValues<Values>,
      resolver,
      mode: validateOnChange ? 'onChange' : 'onSubmit',
    },
    () => fields().map(({ name }) => name),
  );
  return { ...form, shownFields };
}

export type FormFieldsState<Values extends FieldValues> = ReturnType<typeof useFormFields<Values>>;

/**
 * Sets the default value of a form field that becomes known only after the form has opened, such as
 * the first entry of a list that was loading. Does nothing if the user has already changed the
 * field.
 */
export function useLateDefaultValue<Values extends FieldValues, Name extends Path<Values>>(
  { getFieldState, register, resetField }: FormFieldsState<Values>,
  name: Name,
  value: PathValue<Values, Name> | undefined,
) {
  const applied = useRef(false);
  useEffect(() => {
    if (value === undefined || applied.current) return;
    applied.current = true;
    if (getFieldState(name).isDirty) return;
    // The form library's `resetField` ignores a field that hasn't been registered. A visible field
    // is registered when it is rendered, a hidden field only here.
    register(name);
    resetField(name, { defaultValue: value });
  }, [getFieldState, register, resetField, name, value]);
}

export interface FormFieldsProps<Values extends FieldValues> {
  form: FormFieldsState<Values>;
  fields: readonly FieldDefinition<Values>[];
  /** Called when the user presses the enter key in the last text field. */
  onSubmit?: () => unknown;
  onFocus?: () => void;
  /**
   * Set this while the section with these fields is collapsed. The fields are then hidden but still
   * checked. If one of them has an error, the form calls this function to expand the section.
   */
  expandSection?: () => void;
}

/**
 * Shows the fields of a form below each other. The keyboard's "next" key moves to the next text
 * field.
 */
export function FormFields<Values extends FieldValues>({
  form,
  fields,
  onSubmit,
  onFocus,
  expandSection,
}: FormFieldsProps<Values>) {
  const id = useId();
  const { shownFields, sectionExpanders } = form;
  useEffect(() => {
    shownFields.current.set(id, fields);
  }, [shownFields, id, fields]);
  useEffect(() => () => void shownFields.current.delete(id), [shownFields, id]);
  useEffect(() => {
    if (!expandSection) return;
    const expanders = sectionExpanders.current;
    for (const { name } of fields) expanders.set(name, expandSection);
    return () => fields.forEach(({ name }) => void expanders.delete(name));
  }, [sectionExpanders, fields, expandSection]);

  const states = useFieldStates(form, fields);
  const onScreen = fields.flatMap((field, at) =>
    states[at] === HIDDEN ? [] : [{ field, locked: states[at] === LOCKED }],
  );
  const textFields = onScreen.filter(
    ({ field, locked }) => !field.draw && isTextInput(field.control) && !locked,
  );
  if (expandSection) return null;
  return onScreen.map(({ field, locked }) => {
    const next =
      textFields[textFields.findIndex((candidate) => candidate.field === field) + 1]?.field.name;
    return (
      <ConnectedField
        key={field.name}
        form={form}
        field={field}
        locked={locked}
        next={next}
        onSubmit={onSubmit}
        onFocus={onFocus}
      />
    );
  });
}

const [HIDDEN, LOCKED, OPEN] = ['h', 'l', 'o'];

/**
 * Returns a text with one letter for each field: hidden, read-only or editable. The form renders
 * again only when this text changes, not at every keystroke.
 */
function useFieldStates<Values extends FieldValues>(
  { subscribe, getValues }: FormFieldsState<Values>,
  fields: readonly FieldDefinition<Values>[],
): string {
  const stateOf = ({ shown, locked }: FieldDefinition<Values>) => {
    const values = getValues();
    if (shown?.(values) === false) return HIDDEN;
    return locked?.(values) ? LOCKED : OPEN;
  };
  return useSyncExternalStore(
    (changed) => subscribe({ formState: { values: true }, callback: changed }),
    () => fields.map(stateOf).join(''),
  );
}

interface ConnectedFieldProps<Values extends FieldValues>
  extends Omit<FormFieldsProps<Values>, 'fields' | 'expandSection'> {
  field: FieldDefinition<Values>;
  locked: boolean;
  next: Path<Values> | undefined;
}

function ConnectedField<Values extends FieldValues>({
  form,
  field: row,
  locked,
  next,
  onSubmit,
  onFocus,
}: ConnectedFieldProps<Values>) {
  const t = useTranslate();
  const { name, label, placeholder, checks = [], trim, hint, alsoChecks, alsoSets, ...rest } = row;
  const { shown: _shown, locked: _locked, control, draw, ...controlProps } = rest;
  const { field, fieldState } = useController({
    control: form.control,
    name,
    rules: { deps: alsoChecks },
  });

  const change = (newValue: unknown) => {
    const value = trim ? String(newValue).trim() : newValue;
    field.onChange(value);
    const otherValues = alsoSets?.(value as never, form.getValues()) ?? {};
    for (const [otherName, otherValue] of Object.entries(otherValues)) {
      const name = otherName as Path<Values>;
      // If the other field had an error, checks that field again, because its new value may be
      // valid.
      const shouldValidate = form.getFieldState(name).invalid;
      form.setValue(name, otherValue as never, { shouldDirty: true, shouldValidate });
    }
  };

  const errorState = fieldState.error as FieldErrorState | undefined;
  const binding: SharedControlProps = {
    label: t(label),
    placeholder: placeholder && t(placeholder),
    value: field.value,
    onChange: change,
    error: errorState && translateValidationError(t, errorState.error),
    hint: hint?.(field.value as never),
    required: checks.includes(required),
    readOnly: locked,
    ref: form.registerInput(name),
  };
  if (draw) return draw(binding);
  const keyboardProps = isTextInput(control) && {
    onFocus,
    onBlur: field.onBlur,
    returnKeyType: next ? 'next' : onSubmit ? 'go' : 'done',
    submitBehavior: next ? 'submit' : 'blurAndSubmit',
    onSubmitEditing: () => (next ? form.focus(next) : onSubmit?.()),
  };
  return <Control control={control ?? 'text'} {...binding} {...keyboardProps} {...controlProps} />;
}
