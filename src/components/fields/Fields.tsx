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
  Control,
  type ControlBinding,
  type ControlName,
  isTextInput,
  type OwnProps,
} from './controls';
import { useFormControls } from './useFormControls';
import {
  findValidationError,
  isReadableAmount,
  required,
  type ValidationError,
  type Validator,
  validationMessage,
} from './validators';

interface Row<Values extends FieldValues> {
  name: Path<Values>;
  label: TranslationKey;
  placeholder?: TranslationKey;
  /** In their order: the first that fails is shown. */
  checks?: readonly Validator[];
  /** A field that is not shown is not checked, and counts as empty. */
  shown?: (values: Values) => boolean;
  /** A locked field is there to be read; it is not checked, and its value stays as it is stored. */
  locked?: (values: Values) => boolean;
  /** Blanks around the text never reach the form. */
  trim?: boolean;
  /** What stands below the field once it says something. */
  hint?: (value: never) => string | undefined;
  /** A field whose check looks at this one, too. */
  alsoChecks?: Path<Values>;
  /** What else changes with a new value, such as a choice that no longer fits. */
  alsoSets?: (value: never, values: Values) => Partial<Values>;
}

type Controlled = {
  [Name in ControlName]: { control: Name } & OwnProps<Name>;
}[ControlName];

/** One field of a form. Without a `control` it is a line of text. */
export type Field<Values extends FieldValues> = Row<Values> &
  (
    | ({ control?: 'text'; draw?: undefined } & OwnProps<'text'>)
    | (Controlled & { draw?: undefined })
    /** A control that only this form has. */
    | { control?: undefined; draw: (field: ControlBinding) => ReactNode }
  );

interface Options<Values extends FieldValues> {
  /** What stands in the form when it opens. */
  defaultValues: Values;
  /** Checks a field whenever its value changes, not only after a failed attempt to save. */
  validateOnChange?: boolean;
  /** Sends what is not on the screen, too. */
  keepHiddenValues?: boolean;
}

/** The form keeps the key of a message, because the language may change while the message is shown. */
interface FieldFault {
  type: 'check';
  fault: ValidationError;
}

const emptied = (value: unknown) =>
  typeof value === 'string' ? '' : Array.isArray(value) ? [] : null;

/**
 * A form whose fields are drawn by `Fields`:
 *
 * `const form = useFields({ start: { NAME: '' } })`, `<Screen scrollRef={form.scrollRef}>`,
 * `<Fields form={form} fields={[{ name: 'NAME', label: 'NAME', checks: [required] }]} />`,
 * `<FormButtons onSave={form.submit(({ NAME }) => save(NAME))} … />`
 */
export function useFields<Values extends FieldValues>({
  defaultValues: start,
  validateOnChange: eager = false,
  keepHiddenValues: keepsHidden = false,
}: Options<Values>) {
  /** The fields of each `Fields`, as they were last drawn. */
  const drawn = useRef(new Map<string, readonly Field<Values>[]>());
  const fields = () => [...drawn.current.values()].flat();

  const resolver: Resolver<Values> = (given) => {
    const values: FieldValues = { ...given };
    const errors: Record<string, FieldFault> = {};
    for (const { name, control, checks = [], shown, locked } of fields()) {
      if (shown?.(given) === false) {
        if (!keepsHidden) values[name] = emptied(given[name]);
      } else if (!locked?.(given)) {
        const all = control === 'amount' ? [isReadableAmount, ...checks] : checks;
        const fault = findValidationError(all, given[name], given);
        if (fault) errors[name] = { type: 'check', fault };
      }
    }
    return Object.keys(errors).length > 0
      ? { values: {}, errors: errors as never }
      : { values: values as Values, errors: {} };
  };

  const form = useFormControls<Values>(
    {
      defaultValues: start as DefaultValues<Values>,
      resolver,
      mode: eager ? 'onChange' : 'onSubmit',
    },
    () => fields().map(({ name }) => name),
  );
  return { ...form, drawn };
}

export type FieldsForm<Values extends FieldValues> = ReturnType<typeof useFields<Values>>;

/**
 * A value that arrives later, such as the first entry of a list. It is set once, and never over what
 * somebody has chosen.
 */
export function useLateDefaultValue<Values extends FieldValues, Name extends Path<Values>>(
  { getFieldState, register, resetField }: FieldsForm<Values>,
  name: Name,
  value: PathValue<Values, Name> | undefined,
) {
  const done = useRef(false);
  useEffect(() => {
    if (value === undefined || done.current) return;
    done.current = true;
    if (getFieldState(name).isDirty) return;
    // One that is not shown yet is unknown to the form, which would set nothing.
    register(name);
    resetField(name, { defaultValue: value });
  }, [getFieldState, register, resetField, name, value]);
}

export interface FieldsProps<Values extends FieldValues> {
  form: FieldsForm<Values>;
  fields: readonly Field<Values>[];
  /** Asked for by the keyboard's last key. */
  onSubmit?: () => unknown;
  onFocus?: () => void;
  /** Folded away, they are checked like all others; this shows them when something there is wrong. */
  expandSection?: () => void;
}

/** The fields of a form, one under the other; the keyboard leads from each to the next. */
export function Fields<Values extends FieldValues>({
  form,
  fields,
  onSubmit,
  onFocus,
  expandSection: folded,
}: FieldsProps<Values>) {
  const id = useId();
  const { drawn, unfold } = form;
  useEffect(() => {
    drawn.current.set(id, fields);
  }, [drawn, id, fields]);
  useEffect(() => () => void drawn.current.delete(id), [drawn, id]);
  useEffect(() => {
    if (!folded) return;
    const ways = unfold.current;
    for (const { name } of fields) ways.set(name, folded);
    return () => fields.forEach(({ name }) => void ways.delete(name));
  }, [unfold, fields, folded]);

  const states = useFieldStates(form, fields);
  const onScreen = fields.flatMap((field, at) =>
    states[at] === HIDDEN ? [] : [{ field, locked: states[at] === LOCKED }],
  );
  const typed = onScreen.filter(
    ({ field, locked }) => !field.draw && isTextInput(field.control) && !locked,
  );
  if (folded) return null;
  return onScreen.map(({ field, locked }) => {
    const next = typed[typed.findIndex((one) => one.field === field) + 1]?.field.name;
    return (
      <BoundField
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
 * How each field stands, one letter for each: the form is drawn again only when a field appears,
 * goes or is locked, not at every keystroke.
 */
function useFieldStates<Values extends FieldValues>(
  { subscribe, getValues }: FieldsForm<Values>,
  fields: readonly Field<Values>[],
): string {
  const stateOf = ({ shown, locked }: Field<Values>) => {
    const values = getValues();
    if (shown?.(values) === false) return HIDDEN;
    return locked?.(values) ? LOCKED : OPEN;
  };
  return useSyncExternalStore(
    (changed) => subscribe({ formState: { values: true }, callback: changed }),
    () => fields.map(stateOf).join(''),
  );
}

interface BoundProps<Values extends FieldValues>
  extends Omit<FieldsProps<Values>, 'fields' | 'folded'> {
  field: Field<Values>;
  locked: boolean;
  next: Path<Values> | undefined;
}

function BoundField<Values extends FieldValues>({
  form,
  field: row,
  locked,
  next,
  onSubmit,
  onFocus,
}: BoundProps<Values>) {
  const t = useTranslate();
  const {
    name,
    label,
    placeholder,
    checks = [],
    trim: trims,
    hint,
    alsoChecks: checkedWith,
    alsoSets: changes,
    ...rest
  } = row;
  const { shown: _shown, locked: _locked, control, draw, ...own } = rest;
  const { field, fieldState } = useController({
    control: form.control,
    name,
    rules: { deps: checkedWith },
  });

  const change = (given: unknown) => {
    const value = trims ? String(given).trim() : given;
    field.onChange(value);
    const others = changes?.(value as never, form.getValues()) ?? {};
    for (const [other, follows] of Object.entries(others)) {
      const name = other as Path<Values>;
      // What was wrong with it may be right now.
      const shouldValidate = form.getFieldState(name).invalid;
      form.setValue(name, follows as never, { shouldDirty: true, shouldValidate });
    }
  };

  const wrong = fieldState.error as FieldFault | undefined;
  const bound: ControlBinding = {
    label: t(label),
    placeholder: placeholder && t(placeholder),
    value: field.value,
    onChange: change,
    error: wrong && validationMessage(t, wrong.fault),
    hint: hint?.(field.value as never),
    required: checks.includes(required),
    readOnly: locked,
    ref: form.keepInput(name),
  };
  if (draw) return draw(bound);
  const typing = isTextInput(control) && {
    onFocus,
    onBlur: field.onBlur,
    returnKeyType: next ? 'next' : onSubmit ? 'go' : 'done',
    submitBehavior: next ? 'submit' : 'blurAndSubmit',
    onSubmitEditing: () => (next ? form.focus(next) : onSubmit?.()),
  };
  return <Control control={control ?? 'text'} {...bound} {...typing} {...own} />;
}
