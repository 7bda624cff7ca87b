import { useController, useWatch } from 'react-hook-form';
import { StyleSheet, View } from 'react-native';
import { formUnit } from '@/core/forms/unit';
import { useTranslate } from '@/localization/i18n';
import { toTranslationKey } from '@/localization/translationKey';
import { EmptyState } from '../EmptyState';
import { Control, type ControlBinding, isTextInput } from '../fields/controls';
import { space, tone } from '../theme';
import { controlByInput } from './controlByInput';
import type { Question } from './parseFormDefinition';
import { isRequired, visibleQuestions } from './rules';
import type { ActivityFormState } from './useActivityForm';
import { useFieldOptions } from './useFieldOptions';

const isWritten = ({ input, disabled }: Question) =>
  !disabled && isTextInput(controlByInput[input].control);

interface Props {
  form: ActivityFormState;
  /** In what the ranch weighs and pays. */
  units?: Parameters<typeof formUnit>[1];
  /** What stands below an answer once there is one. */
  hint?: (question: Question, answer: unknown) => string | undefined;
  activityKey?: Question['activityKey'];
}

/** The fields of a form that the back end defines: `<ActivityForm form={useActivityForm(definition)} />` */
export function ActivityForm({ form, units = {}, hint, activityKey }: Props) {
  const t = useTranslate();
  const { read, control } = form;
  // Drawn again only when a question appears or goes, not at every keystroke.
  const shown = useWatch({
    control,
    compute: (values) => visibleQuestions(read, values).map(({ dataKey }) => dataKey),
  });
  const questions = read.groups.map((group) =>
    group.filter(({ dataKey }) => shown.includes(dataKey)),
  );
  const inOrder = questions.flat();
  const nextTo = (question: Question) => {
    const next = inOrder[inOrder.indexOf(question) + 1];
    return next && isWritten(next) ? next.dataKey : undefined;
  };
  if (read.groups.length === 0) return <EmptyState message={t('EMPTY_RECORD_MESSAGE')} />;
  return questions
    .filter((group) => group.length > 0)
    .map((group, index) => (
      <View key={group[0]?.dataKey} style={[styles.group, index > 0 && styles.later]}>
        {group.map((question) => (
          <Answer
            key={question.dataKey}
            question={{ ...question, activityKey, unit: formUnit(question, units, t) }}
            form={form}
            hint={hint}
            next={nextTo(question)}
          />
        ))}
      </View>
    ));
}

interface AnswerProps extends Pick<Props, 'form' | 'hint'> {
  question: Question;
  /** Where the keyboard's "next" leads; it closes where there is nothing more to type. */
  next: string | undefined;
}

function Answer({ question, form, hint, next }: AnswerProps) {
  const t = useTranslate();
  const { dataKey, name, placeholder, disabled, input } = question;
  const { field, fieldState } = useController({ control: form.control, name: dataKey });
  const { control, own } = controlByInput[input];
  const bound: ControlBinding = {
    label: t(toTranslationKey(name)),
    placeholder: t(toTranslationKey(placeholder)),
    value: field.value,
    onChange: field.onChange,
    error: fieldState.error?.message,
    hint: hint?.(question, field.value),
    required: isRequired(question),
    disabled,
    ref: form.keepInput(dataKey),
  };
  if (input === 'select' || input === 'selectMany') {
    return <Choice question={question} form={form} bound={bound} />;
  }
  const typing = isTextInput(control) && {
    returnKeyType: next ? 'next' : 'done',
    submitBehavior: next ? 'submit' : 'blurAndSubmit',
    onSubmitEditing: () => next && form.focus(next),
  };
  return <Control control={control} {...bound} {...typing} {...own?.(question, t)} />;
}

interface ChoiceProps extends Pick<AnswerProps, 'question' | 'form'> {
  bound: ControlBinding;
}

/** A list to pick from, which may grow. */
function Choice({ question, form, bound }: ChoiceProps) {
  const { onChange, ...choices } = useFieldOptions({ question, form, onChange: bound.onChange });
  const pick = onChange as ControlBinding['onChange'];
  return (
    <Control
      control={controlByInput[question.input].control}
      {...bound}
      {...choices}
      onChange={pick}
    />
  );
}

const styles = StyleSheet.create({
  group: { gap: space.field },
  later: { paddingTop: space.field, borderTopWidth: 1, borderTopColor: tone.line },
});
