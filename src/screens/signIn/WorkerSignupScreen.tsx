import { Button } from '@/components/Button';
import { type FieldDefinition, useFormFields } from '@/components/fields/FormFields';
import { useActionRunner } from '@/components/hooks/useActionRunner';
import { useReportTimeOnScreen } from '@/components/hooks/useReportTimeOnScreen';
import { Screen } from '@/components/Screen';
import { ONBOARDING_EVENT_INFO } from '@/constants/analyticsEvents';
import { workerSignup } from '@/core/session/signInAndSignUp';
import { useTranslate } from '@/localization/i18n';
import { CancelledByUserError } from '@/services/http/responseEnvelopeAndErrors';
import { useAppDispatch, useAppSelector } from '@/store/store';
import { emailField, fullNameField, newPasswordField } from './accountFields';
import { FieldsWithSubmitButton } from './FieldsWithSubmitButton';
import { PastureIllustration } from './PastureIllustration';
import { SignInHeading } from './SignInHeading';
import { useSignInNavigation, useSignInParams } from './signInNavigation';
import { useDiscardUnsentRecordsQuestion } from './useDiscardUnsentRecordsQuestion';

/**
 * Restores the "+" characters of a parameter in the invitation link, because they arrive as spaces.
 */
const restorePlus = (text: string) => text.replace(/\s/g, '+');

const fields: FieldDefinition<Record<'FULL_NAME' | 'EMAIL' | 'PASSWORD', string>>[] = [
  fullNameField,
  { ...emailField, locked: () => true },
  newPasswordField,
];

/** Sign-up form for workers, opened by the link in the invitation e-mail. */
export function WorkerSignupScreen() {
  const t = useTranslate();
  const dispatch = useAppDispatch();
  const navigation = useSignInNavigation();
  const { token, userId, Email, FullName } = useSignInParams<'WorkerSignup'>();
  const language = useAppSelector(({ user }) => user.language);
  const { busy, toast, clearError, attempt } = useActionRunner();
  const { mayDiscard, question } = useDiscardUnsentRecordsQuestion();
  const form = useFormFields({
    defaultValues: { FULL_NAME: FullName, EMAIL: restorePlus(Email), PASSWORD: '' },
  });
  useReportTimeOnScreen(ONBOARDING_EVENT_INFO.user_register_time);

  const signUp = form.submit(({ FULL_NAME, EMAIL, PASSWORD }) => {
    const invitation = {
      password: PASSWORD,
      fullName: FULL_NAME,
      languageId: language?.id ?? 1,
      token: restorePlus(token),
      userId: Number(userId),
    };
    return attempt('screens => WorkerSignup => handleSignup Exception Error:', async () => {
      try {
        await dispatch(workerSignup(invitation, EMAIL, mayDiscard));
      } catch (error) {
        // The worker has an account now, but keeps another user's unsent records on this device. The
        // invitation can't be used again, so the worker signs in later with the new password.
        if (error instanceof CancelledByUserError) navigation.replace('Login', { email: EMAIL });
        throw error;
      }
    });
  });

  return (
    <Screen
      toast={toast}
      footer={
        <Button
          look="outline"
          label={t('BACK_TO_LOGIN')}
          onPress={() => navigation.navigate('Login')}
          disabled={busy}
        />
      }
    >
      <PastureIllustration formHeight={470} />
      <SignInHeading title={t('CREATE_ACCOUNT')} text={t('SIGN_UP_TO_MANAGE_WORKER')} />
      <FieldsWithSubmitButton
        form={form}
        fields={fields}
        onSubmit={signUp}
        onFocus={clearError}
        submitLabel={t('SIGN_UP')}
        busy={busy}
      />
      {question}
    </Screen>
  );
}
