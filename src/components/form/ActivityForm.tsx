import { useController, useWatch } from 'react-hook-form';
import { StyleSheet, View } from 'react-native';
import { useTranslate } from '@/localization/i18n';
import { serverKey } from '@/localization/translationKey';
import { EmptyState } from '../EmptyState';
import { space, tone } from '../theme';
import { inputs, isTyped } from './inputs';
import type { Question } from './readForm';
import { isRequired, shownQuestions } from './rules';
import type { ActivityFormState } from './useActivityForm';

/** The fields of a form that the back end defines: `<ActivityForm form={useActivityForm(definition)} />` */
export function ActivityForm({ form }: { form: ActivityFormState }) {
  const t = useTranslate();
  const { read, control } = form;
  // Drawn again only when a question appears or goes, not at every keystroke.
  const shown = useWatch({
    control,
    compute: (values) => shownQuestions(read, values).map(({ dataKey }) => dataKey),
  });
  const questions = read.groups.map((group) =>
    group.filter(({ dataKey }) => shown.includes(dataKey)),
  );
  const inOrder = questions.flat();
  const nextTo = (question: Question) => {
    const next = inOrder[inOrder.indexOf(question) + 1];
    return next && isTyped(next) ? next.dataKey : undefined;
  };
  if (read.groups.length === 0) return <EmptyState message={t('EMPTY_RECORD_MESSAGE')} />;
  return questions
    .filter((group) => group.length > 0)
    .map((group, index) => (
      <View key={group[0]?.dataKey} style={[styles.group, index > 0 && styles.later]}>
        {group.map((question) => (
          <Answer key={question.dataKey} question={question} form={form} next={nextTo(question)} />
        ))}
      </View>
    ));
}

interface AnswerProps {
  question: Question;
  form: ActivityFormState;
  next: string | undefined;
}

function Answer({ question, form, next }: AnswerProps) {
  const t = useTranslate();
  const { dataKey, name, placeholder, disabled } = question;
  const { field, fieldState } = useController({ control: form.control, name: dataKey });
  const Input = inputs[question.input];
  return (
    <Input
      question={question}
      form={form}
      value={field.value}
      onChange={field.onChange}
      next={next}
      look={{
        label: t(serverKey(name)),
        placeholder: t(serverKey(placeholder)),
        error: fieldState.error?.message,
        required: isRequired(question),
        disabled,
        ref: (input) => {
          if (input) form.inputs.current.set(dataKey, input);
          else form.inputs.current.delete(dataKey);
        },
      }}
    />
  );
}

const styles = StyleSheet.create({
  group: { gap: space.field },
  later: { paddingTop: space.field, borderTopWidth: 1, borderTopColor: tone.line },
});
