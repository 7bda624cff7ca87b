import { useEffect, useState } from 'react';
import { Button } from '@/components/Button';
import { type FieldDefinition, useFormFields } from '@/components/fields/FormFields';
import { matchesPattern, required } from '@/components/fields/validators';
import { Header } from '@/components/Header';
import { useActionRunner } from '@/components/hooks/useActionRunner';
import { useReportTimeOnScreen } from '@/components/hooks/useReportTimeOnScreen';
import { Screen } from '@/components/Screen';
import { ConfirmSheet } from '@/components/sheets/ConfirmSheet';
import { ONBOARDING_EVENT_INFO } from '@/constants/analyticsEvents';
import { channelName, emailAlreadyExists } from '@/core/session/accountRequests';
import { signup } from '@/core/session/signInAndSignUp';
import { useTranslate } from '@/localization/i18n';
import { useAppDispatch, useAppSelector } from '@/store/store';
import { onlyLetterAlphabetsSpaces } from '@/utils/inputPatterns';
import { emailField, fullNameField, newPasswordField } from './accountFields';
import { FieldsWithSubmitButton } from './FieldsWithSubmitButton';
import { LanguageButton } from './LanguageButton';
import { SignInHeading } from './SignInHeading';
import { SocialSignInButtons } from './SocialSignInButtons';
import { useSignInNavigation } from './signInNavigation';
import { useDiscardUnsentRecordsQuestion } from './useDiscardUnsentRecordsQuestion';
import { useSocialSignIn } from './useSocialSignIn';

const empty = { FULL_NAME: '', RANCH_NAME: '', EMAIL: '', PASSWORD: '' };

const fields: FieldDefinition<Record<keyof typeof empty, string>>[] = [
  fullNameField,
  {
    name: 'RANCH_NAME',
    label: 'RANCH_NAME',
    placeholder: 'PLACEHOLDER_RANCH_NAME',
    checks: [
      required,
      matchesPattern(onlyLetterAlphabetsSpaces, 'ONLY_NUMBERS_ALPHANUMERIC_SPACES_ALLOWED'),
    ],
    maxLength: 25,
    autoComplete: 'organization',
  },
  emailField,
  newPasswordField,
];

export function SignupScreen() {
  const t = useTranslate();
  const dispatch = useAppDispatch();
  const navigation = useSignInNavigation();
  const language = useAppSelector(({ user }) => user.language);
  /** True while the app asks whether to sign in, because the e-mail address has an account. */
  const [askingToSignIn, setAskingToSignIn] = useState(false);
  const [changingLanguage, setChangingLanguage] = useState(false);
  const { busy, toast, clearError, attempt } = useActionRunner();
  const { mayDiscard, question } = useDiscardUnsentRecordsQuestion();
  const languageId = language?.id ?? 1;
  const signInWith = useSocialSignIn({ screen: 'Signup', languageId, mayDiscard, attempt });
  const form = useFormFields({ defaultValues: empty });
  useReportTimeOnScreen(ONBOARDING_EVENT_INFO.user_register_time);

  useEffect(() => {
    dispatch(channelName()).catch(console.log);
  }, [dispatch]);

  const signUp = form.submit((values) => {
    const account = {
      fullName: values.FULL_NAME,
      ranch: values.RANCH_NAME,
      email: values.EMAIL,
      password: values.PASSWORD,
      languageId,
      channelNote: '',
    };
    return attempt('screens => Signup => handleSignup Exception Error:', async () => {
      try {
        await dispatch(signup(account, mayDiscard));
      } catch (error) {
        const hasAccount = await dispatch(emailAlreadyExists(values.EMAIL)).catch(() => false);
        if (hasAccount) setAskingToSignIn(true);
        throw error;
      }
    });
  });

  return (
    <Screen
      header={<Header title={t('SIGN_UP')} onBack={navigation.goBack} />}
      toast={toast}
      loading={changingLanguage}
    >
      <SignInHeading
        title={t('CREATE_ACCOUNT')}
        text={t('SIGN_UP_TO_MANAGE')}
        right={<LanguageButton onChanging={setChangingLanguage} />}
      />
      <FieldsWithSubmitButton
        form={form}
        fields={fields}
        onSubmit={signUp}
        onFocus={clearError}
        submitLabel={t('SIGN_UP')}
        busy={busy}
      />
      <SocialSignInButtons purpose="signUp" disabled={busy} onPress={signInWith} />
      <Button
        look="quiet"
        label={t('ALREADY_HAVE_AN_ACCOUNT')}
        onPress={() => navigation.popTo('Login')}
      />
      {question}
      <ConfirmSheet
        open={askingToSignIn}
        onClose={() => setAskingToSignIn(false)}
        title={t('ALREADY_CONNECTED')}
        message={t('YOU_WANT_TO_LOGIN')}
        confirmLabel={t('SIGN_IN')}
        // Opens a new sign-in screen, because the open one may contain another account's password.
        onConfirm={() => navigation.navigate('Login', { email: form.getValues('EMAIL') })}
      />
    </Screen>
  );
}
