import type { ComponentProps, ReactNode, RefCallback } from 'react';
import type { ViewInstance } from 'react-native';
import { DateField, DateTimeField } from '../dates/DateField';
import { DateRangeField } from '../dates/DateRangeField';
import { EarTagColorField } from './EarTagColorField';
import { NumericField } from './NumericField';
import { MultiPillChoice, PillChoice } from './PillChoice';
import { MultiSelectField, SelectField } from './SelectField';
import { TextArea, TextField, type TextFieldProps } from './TextField';

/** The properties that a form passes to each of its input controls. */
export interface SharedControlProps {
  label: string;
  placeholder?: string;
  value: unknown;
  onChange: (value: unknown) => void;
  error?: string;
  hint?: string;
  required?: boolean;
  disabled?: boolean;
  readOnly?: boolean;
  ref?: RefCallback<ViewInstance>;
}

interface ControlProps {
  text: TextFieldProps;
  /** A field for amounts. Its value has plain digits, in whatever number format the user types. */
  amount: TextFieldProps;
  notes: TextFieldProps;
  date: ComponentProps<typeof DateField>;
  dateTime: ComponentProps<typeof DateTimeField>;
  dateRange: ComponentProps<typeof DateRangeField>;
  pills: ComponentProps<typeof PillChoice>;
  manyPills: ComponentProps<typeof MultiPillChoice>;
  select: ComponentProps<typeof SelectField>;
  manySelect: ComponentProps<typeof MultiSelectField>;
  color: ComponentProps<typeof EarTagColorField>;
}

export type ControlName = keyof ControlProps;
/** The properties of an input control that a field definition can set. The form sets all others. */
export type ConfigurableControlProps<Name extends ControlName> = Omit<
  ControlProps[Name],
  Exclude<keyof SharedControlProps, 'required' | 'readOnly'>
>;

const toText = (value: unknown) => (value == null ? '' : String(value));

type Control<Name extends ControlName> = (props: ControlProps[Name]) => ReactNode;

// Each entry is a function that renders a component, not the component itself, so that tests can
// replace the component after this module was loaded.
const controls: { [Name in ControlName]: Control<Name> } = {
  text: (props) => <TextField {...props} value={toText(props.value)} />,
  amount: (props) => <NumericField {...props} value={toText(props.value)} />,
  notes: (props) => <TextArea {...props} value={toText(props.value)} />,
  date: (props) => <DateField {...props} />,
  dateTime: (props) => <DateTimeField {...props} />,
  dateRange: (props) => <DateRangeField {...props} />,
  pills: (props) => <PillChoice {...props} />,
  manyPills: (props) => <MultiPillChoice {...props} />,
  select: (props) => <SelectField {...props} />,
  manySelect: (props) => <MultiSelectField {...props} />,
  color: (props) => <EarTagColorField {...props} />,
};

/**
 * Renders an input control by its name. The type of its value isn't checked, because a form has
 * values of many types.
 */
export const Control = ({ control, ...props }: SharedControlProps & { control: ControlName }) =>
  (controls[control] as (props: SharedControlProps) => ReactNode)(props);

/**
 * Returns whether the keyboard's "next" key can move to an input control. Fields without a control
 * are text fields.
 */
export const isTextInput = (control: ControlName | undefined) =>
  control === undefined || control === 'text' || control === 'amount' || control === 'notes';
