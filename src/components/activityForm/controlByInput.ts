import { type Translate, toTranslationKey } from '@/localization/translationKey';
import type { ControlName } from '../fields/controls';
import { titleCase } from '../titleCase';
import { explanationText } from './fieldTexts';
import type { Question } from './parseFormDefinition';

interface Input {
  control: ControlName;
  /** What the control gets from the question beyond what every field has. */
  own?: (question: Question, t: Translate) => object;
}

const line =
  (look: object = {}): Input['own'] =>
  (question, t) => ({
    unit: question.unit,
    maxLength: question.maxLength,
    info: explanationText(t, question),
    ...look,
  });

const options = ({ selectionValues }: Question) => ({ options: selectionValues });

/** Which control asks each kind of question. */
export const controlByInput: Record<Question['input'], Input> = {
  text: { control: 'text', own: line() },
  number: { control: 'amount', own: line({ inputMode: 'numeric' }) },
  decimal: { control: 'amount', own: line() },
  formula: { control: 'text', own: line({ readOnly: true }) },
  notes: { control: 'notes' },
  pills: { control: 'pills', own: options },
  pillsMany: {
    control: 'manyPills',
    own: (question, t) => ({
      ...options(question),
      label: titleCase(t(toTranslationKey(question.name))),
    }),
  },
  select: { control: 'select' },
  selectMany: { control: 'manySelect' },
  date: { control: 'date', own: ({ allowFuture: future }) => ({ future }) },
  dateTime: { control: 'dateTime' },
  dateRange: { control: 'dateRange' },
};
