/*
 * Pairs each kind of input in a form definition with the name of a control and, where needed, a
 * function that derives further properties from the question and the translations. The record type
 * makes the compiler reject a kind without an entry, so a new field type needs one here.
 */
import { type Translate, toTranslationKey } from '@/localization/translationKey';
import { titleCase } from '../capitalization';
import type { ControlName } from '../fields/InputControlByKind';
import { getFieldTooltip } from './fieldErrorAndHelpTexts';
import type { FormQuestion } from './parseFormDefinition';

interface InputControl {
  control: ControlName;
  /** Returns additional properties for the control, such as the unit of an amount. */
  controlProps?: (question: FormQuestion, t: Translate) => object;
}

/**
 * Builds the `controlProps` of text-like controls. `otherProps` is spread last, so it wins over
 * the properties taken from the question.
 */
const textProps =
  (otherProps: object = {}): InputControl['controlProps'] =>
  (question, t) => ({
    unit: question.unit,
    maxLength: question.maxLength,
    info: getFieldTooltip(t, question),
    ...otherProps,
  });

const options = ({ selectionValues }: FormQuestion) => ({ options: selectionValues });

/** For each kind of input in a form definition, the control that the form shows. */
export const controlByInputKind: Record<FormQuestion['input'], InputControl> = {
  text: { control: 'text', controlProps: textProps() },
  number: { control: 'amount', controlProps: textProps({ inputMode: 'numeric' }) },
  decimal: { control: 'amount', controlProps: textProps() },
  formula: { control: 'text', controlProps: textProps({ readOnly: true }) },
  notes: { control: 'notes' },
  pills: { control: 'pills', controlProps: options },
  pillsMany: {
    control: 'manyPills',
    // An entry has a single `controlProps` function, so this one must pass on the options besides
    // adding the label.
    controlProps: (question, t) => ({
      ...options(question),
      label: titleCase(t(toTranslationKey(question.name))),
    }),
  },
  select: { control: 'select' },
  selectMany: { control: 'manySelect' },
  date: { control: 'date', controlProps: ({ allowFuture }) => ({ allowFuture }) },
  dateTime: { control: 'dateTime' },
  dateRange: { control: 'dateRange' },
};
