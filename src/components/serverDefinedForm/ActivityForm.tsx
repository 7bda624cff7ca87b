import { useController, useWatch } from 'react-hook-form';
import { StyleSheet, View } from 'react-native';
import { getFieldUnit } from '@/core/forms/formFields';
import { useTranslate } from '@/localization/i18n';
import { toTranslationKey } from '@/localization/translationKey';
import { EmptyState } from '../EmptyState';
import { Control, isTextInput, type SharedControlProps } from '../fields/InputControlByKind';
import { spacing, themeColors } from '../theme';
import { controlByInputKind } from './controlByInputKind';
import { findVisibleQuestions, isRequiredField } from './fieldRules';
import type { FormQuestion } from './parseFormDefinition';
import type { ActivityFormState } from './useActivityForm';
import { useFieldOptions } from './useFieldOptions';

const isTyped = ({ input, disabled }: FormQuestion) =>
  !disabled && isTextInput(controlByInputKind[input].control);

interface Props {
  form: ActivityFormState;
  /** The ranch's units of weight and its currency. */
  units?: Parameters<typeof getFieldUnit>[1];
  /** Returns a hint that is shown below a field, depending on its value. */
  hint?: (question: FormQuestion, answer: unknown) => string | undefined;
  activityKey?: FormQuestion['activityKey'];
}

/**
 * Shows the fields of a form that the server defines: `<ActivityForm
 * form={useActivityForm(definition)} />`
 */
export function ActivityForm({ form, units = {}, hint, activityKey }: Props) {
  const t = useTranslate();
  const { parsedForm, control } = form;
  // The form renders again only when a field appears or disappears, not at every keystroke.
  const visibleKeys = useWatch({
    control,
    compute: (values) => findVisibleQuestions(parsedForm, values).map(({ dataKey }) => dataKey),
  });
  const questions = parsedForm.groups.map((group) =>
    group.filter(({ dataKey }) => visibleKeys.includes(dataKey)),
  );
  const allQuestions = questions.flat();
  const nextTextField = (question: FormQuestion) => {
    const next = allQuestions[allQuestions.indexOf(question) + 1];
    return next && isTyped(next) ? next.dataKey : undefined;
  };
  if (parsedForm.groups.length === 0) return <EmptyState message={t('EMPTY_RECORD_MESSAGE')} />;
  return questions
    .filter((group) => group.length > 0)
    .map((group, index) => (
      <View key={group[0]?.dataKey} style={[styles.group, index > 0 && styles.separated]}>
        {group.map((question) => (
          <QuestionField
            key={question.dataKey}
            question={{ ...question, activityKey, unit: getFieldUnit(question, units, t) }}
            form={form}
            hint={hint}
            next={nextTextField(question)}
          />
        ))}
      </View>
    ));
}

interface QuestionFieldProps extends Pick<Props, 'form' | 'hint'> {
  question: FormQuestion;
  /**
   * Key of the text field that the keyboard's "next" key focuses. Undefined if no text field
   * follows.
   */
  next: string | undefined;
}

function QuestionField({ question, form, hint, next }: QuestionFieldProps) {
  const t = useTranslate();
  const { dataKey, name, placeholder, disabled, input } = question;
  const { field, fieldState } = useController({ control: form.control, name: dataKey });
  const { control, controlProps } = controlByInputKind[input];
  const binding: SharedControlProps = {
    label: t(toTranslationKey(name)),
    placeholder: t(toTranslationKey(placeholder)),
    value: field.value,
    onChange: field.onChange,
    error: fieldState.error?.message,
    hint: hint?.(question, field.value),
    required: isRequiredField(question),
    disabled,
    ref: form.registerInput(dataKey),
  };
  if (input === 'select' || input === 'selectMany') {
    return <ListField question={question} form={form} binding={binding} />;
  }
  const keyboardProps = isTextInput(control) && {
    returnKeyType: next ? 'next' : 'done',
    submitBehavior: next ? 'submit' : 'blurAndSubmit',
    onSubmitEditing: () => next && form.focus(next),
  };
  return (
    <Control control={control} {...binding} {...keyboardProps} {...controlProps?.(question, t)} />
  );
}

interface ListFieldProps extends Pick<QuestionFieldProps, 'question' | 'form'> {
  binding: SharedControlProps;
}

/**
 * A field in which users select from a list. Depending on the form, they can also add values to the
 * list.
 */
function ListField({ question, form, binding }: ListFieldProps) {
  const { onChange, ...listProps } = useFieldOptions({
    question,
    form,
    onChange: binding.onChange,
  });
  const select = onChange as SharedControlProps['onChange'];
  return (
    <Control
      control={controlByInputKind[question.input].control}
      {...binding}
      {...listProps}
      onChange={select}
    />
  );
}

const styles = StyleSheet.create({
  group: { gap: spacing.field },
  separated: { paddingTop: spacing.field, borderTopWidth: 1, borderTopColor: themeColors.line },
});
