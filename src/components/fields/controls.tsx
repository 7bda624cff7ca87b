import type { ComponentProps, ReactNode, RefCallback } from 'react';
import type { ViewInstance } from 'react-native';
import { DateField, DateTimeField } from '../dates/DateField';
import { DateRangeField } from '../dates/DateRangeField';
import { AmountField } from './AmountField';
import { ColorChoice } from './ColorChoice';
import { MultiPillChoice, PillChoice } from './PillChoice';
import { MultiSelectField, SelectField } from './SelectField';
import { TextArea, TextField, type TextFieldProps } from './TextField';

/** What a form gives to each of its controls. */
export interface ControlBinding {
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
  /** The form holds plain digits, whatever was typed. */
  amount: TextFieldProps;
  notes: TextFieldProps;
  date: ComponentProps<typeof DateField>;
  dateTime: ComponentProps<typeof DateTimeField>;
  dateRange: ComponentProps<typeof DateRangeField>;
  pills: ComponentProps<typeof PillChoice>;
  manyPills: ComponentProps<typeof MultiPillChoice>;
  select: ComponentProps<typeof SelectField>;
  manySelect: ComponentProps<typeof MultiSelectField>;
  color: ComponentProps<typeof ColorChoice>;
}

export type ControlName = keyof ControlProps;
/** What a row of a form may say about its control beyond what the form itself knows. */
export type OwnProps<Name extends ControlName> = Omit<
  ControlProps[Name],
  Exclude<keyof ControlBinding, 'required' | 'readOnly'>
>;

const text = (value: unknown) => (value == null ? '' : String(value));

type Control<Name extends ControlName> = (props: ControlProps[Name]) => ReactNode;

// Each is looked up when it is drawn, so that a test can put its own in the place of one.
const controls: { [Name in ControlName]: Control<Name> } = {
  text: (props) => <TextField {...props} value={text(props.value)} />,
  amount: (props) => <AmountField {...props} value={text(props.value)} />,
  notes: (props) => <TextArea {...props} value={text(props.value)} />,
  date: (props) => <DateField {...props} />,
  dateTime: (props) => <DateTimeField {...props} />,
  dateRange: (props) => <DateRangeField {...props} />,
  pills: (props) => <PillChoice {...props} />,
  manyPills: (props) => <MultiPillChoice {...props} />,
  select: (props) => <SelectField {...props} />,
  manySelect: (props) => <MultiSelectField {...props} />,
  color: (props) => <ColorChoice {...props} />,
};

/** Any control by its name. A form knows of each of its values only that it is one. */
export const Control = ({ control, ...props }: ControlBinding & { control: ControlName }) =>
  (controls[control] as (props: ControlBinding) => ReactNode)(props);

/** Controls that the keyboard's "next" can lead to. */
export const isTextInput = (control: ControlName | undefined) =>
  control === undefined || control === 'text' || control === 'amount' || control === 'notes';
