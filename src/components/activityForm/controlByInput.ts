import { type Translate, toTranslationKey } from '@/localization/translationKey';
import type { ControlName } from '../fields/controls';
import { titleCase } from '../titleCase';
import { explanationText } from './fieldTexts';
import type { Question } from './parseFormDefinition';

interface InputControl {
  control: ControlName;
  /** Returns further properties of the control, in addition to those that all controls have. */
  controlProps?: (question: Question, t: Translate) => object;
}

const textProps =
  (otherProps: object = {}): InputControl['controlProps'] =>
  (question, t) => ({
    unit: question.unit,
    maxLength: question.maxLength,
    info: explanationText(t, question),
    ...otherProps,
  });

const options = ({ selectionValues }: Question) => ({ options: selectionValues });

/** The form control for each kind of input. */
export const controlByInput: Record<Question['input'], InputControl> = {
  text: { control: 'text', controlProps: textProps() },
  number: { control: 'amount', controlProps: textProps({ inputMode: 'numeric' }) },
  decimal: { control: 'amount', controlProps: textProps() },
  formula: { control: 'text', controlProps: textProps({ readOnly: true }) },
  notes: { control: 'notes' },
  pills: { control: 'pills', controlProps: options },
  pillsMany: {
    control: 'manyPills',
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
