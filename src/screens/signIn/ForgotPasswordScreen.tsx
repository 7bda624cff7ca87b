import { useState } from 'react';
import { Button } from '@/components/Button';
import { type FieldDefinition, useFormFields } from '@/components/fields/FormFields';
import { Header } from '@/components/Header';
import { useActionRunner } from '@/components/hooks/useActionRunner';
import { useReportTimeOnScreen } from '@/components/hooks/useReportTimeOnScreen';
import { Screen } from '@/components/Screen';
import { Text } from '@/components/Text';
import { Toast } from '@/components/Toast';
import { ONBOARDING_EVENT_INFO } from '@/constants/analyticsEvents';
import { forgotPassword } from '@/core/session/accountRequests';
import { useTranslate } from '@/localization/i18n';
import { useAppDispatch } from '@/store/store';
import { emailField } from './accountFields';
import { FieldsWithSubmitButton } from './FieldsWithSubmitButton';
import { useSignInNavigation } from './signInNavigation';

const fields: FieldDefinition<Record<'EMAIL', string>>[] = [
  { ...emailField, autoComplete: 'email' },
];

export function ForgotPasswordScreen() {
  const t = useTranslate();
  const dispatch = useAppDispatch();
  const navigation = useSignInNavigation();
  const [sent, setSent] = useState(false);
  const { busy, toast, clearError, attempt } = useActionRunner();
  const form = useFormFields({ defaultValues: { EMAIL: '' } });
  useReportTimeOnScreen(ONBOARDING_EVENT_INFO.user_forgot_time);

  const submit = form.submit(async ({ EMAIL }) => {
    const context = 'screens => ForgotPassword => handleForgotPassword Exception Error:';
    setSent(await attempt(context, () => dispatch(forgotPassword(EMAIL))));
  });

  return (
    <Screen
      header={<Header title={t('FORGOT_PASSWORD')} onBack={navigation.goBack} />}
      toast={
        toast ??
        (sent && (
          <Toast text={t('FORGOT_PASSWORD_SUCCESS_MESSAGE')} onClose={() => setSent(false)} />
        ))
      }
    >
      <Text>{t('ENTER_YOUR_EMAIL_THAT_YOU_SIGNED_UP_ON_THE_APP_WITH_TO_RESET_YOUR_PASSWORD')}</Text>
      <FieldsWithSubmitButton
        form={form}
        fields={fields}
        onSubmit={submit}
        onFocus={clearError}
        submitLabel={t('SUBMIT')}
        busy={busy}
      />
      <Button
        look="quiet"
        label={t('BACK_TO_LOGIN')}
        onPress={() => navigation.popTo('Login')}
        disabled={busy}
      />
    </Screen>
  );
}
