import type { ComponentType, RefCallback } from 'react';
import type { ViewInstance } from 'react-native';
import { useTranslate } from '@/localization/i18n';
import type { DateValue } from '@/utils/dates';
import { capitals } from '../capitals';
import { DateField, DateTimeField } from '../dates/DateField';
import { type DateRange, DateRangeField } from '../dates/DateRangeField';
import type { ListKey } from '../fields/listItem';
import { MultiPillChoice, PillChoice } from '../fields/PillChoice';
import { MultiSelectField, SelectField } from '../fields/SelectField';
import { TextArea, TextField } from '../fields/TextField';
import type { Question } from './readForm';
import { explanationOf } from './texts';
import type { ActivityFormState } from './useActivityForm';
import { useChoices } from './useChoices';

export interface InputProps {
  question: Question;
  form: ActivityFormState;
  value: unknown;
  onChange: (value: unknown) => void;
  /** What all inputs show alike. */
  look: {
    label: string;
    placeholder: string;
    error: string | undefined;
    required: boolean;
    disabled?: boolean;
    ref: RefCallback<ViewInstance>;
  };
  /** Where the keyboard's "next" leads; it closes where there is nothing more to type. */
  next: string | undefined;
}

const textIn = (value: unknown) => (value == null ? '' : String(value));

const keyboards = { number: 'numeric', decimal: 'decimal' } as const;

function Line({ question, form, value, onChange, look, next }: InputProps) {
  const t = useTranslate();
  const { input, unit, maxLength, disabled } = question;
  return (
    <TextField
      {...look}
      value={textIn(value)}
      onChange={onChange}
      disabled={disabled || input === 'formula'}
      inputMode={keyboards[input as keyof typeof keyboards]}
      unit={unit}
      maxLength={maxLength}
      info={explanationOf(t, question)}
      returnKeyType={next ? 'next' : 'done'}
      submitBehavior={next ? 'submit' : 'blurAndSubmit'}
      onSubmitEditing={() => next && form.focus(next)}
    />
  );
}

const Notes = ({ value, onChange, look }: InputProps) => (
  <TextArea {...look} value={textIn(value)} onChange={onChange} />
);

const Pills = ({ question, value, onChange, look }: InputProps) => (
  <PillChoice
    {...look}
    options={question.selectionValues}
    value={value as ListKey}
    onChange={onChange}
  />
);

const PillsMany = ({ question, value, onChange, look }: InputProps) => (
  <MultiPillChoice
    {...look}
    label={capitals(look.label)}
    options={question.selectionValues}
    value={value as ListKey[]}
    onChange={onChange}
  />
);

function Select({ look, ...props }: InputProps) {
  return <SelectField {...look} {...useChoices(props)} value={props.value as ListKey} />;
}

function SelectMany({ look, ...props }: InputProps) {
  return <MultiSelectField {...look} {...useChoices(props)} value={props.value as ListKey[]} />;
}

const Day = ({ question, value, onChange, look }: InputProps) => (
  <DateField {...look} value={value as DateValue} onChange={onChange} future={question.future} />
);

const Moment = ({ value, onChange, look }: InputProps) => (
  <DateTimeField {...look} value={value as DateValue} onChange={onChange} />
);

const Days = ({ value, onChange, look }: InputProps) => (
  <DateRangeField {...look} value={value as DateRange} onChange={onChange} />
);

export const inputs: Record<Question['input'], ComponentType<InputProps>> = {
  text: Line,
  number: Line,
  decimal: Line,
  formula: Line,
  notes: Notes,
  pills: Pills,
  pillsMany: PillsMany,
  select: Select,
  selectMany: SelectMany,
  date: Day,
  dateTime: Moment,
  dateRange: Days,
};

/** Inputs that the keyboard's "next" can lead to. */
export const isTyped = ({ input, disabled }: Question) =>
  !disabled && ['text', 'number', 'decimal', 'notes'].includes(input);
