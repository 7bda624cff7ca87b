import { useFocusEffect } from '@react-navigation/native';
import { useCallback, useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import { Button } from '@/components/Button';
import { type FieldDefinition, useFormFields } from '@/components/fields/FormFields';
import { required } from '@/components/fields/validators';
import { useActionRunner } from '@/components/hooks/useActionRunner';
import { useReportTimeOnScreen } from '@/components/hooks/useReportTimeOnScreen';
import { Screen } from '@/components/Screen';
import { Text } from '@/components/Text';
import { spacing, themeColors } from '@/components/theme';
import { ONBOARDING_EVENT_INFO } from '@/constants/analyticsEvents';
import { confirmEmail } from '@/core/session/accountRequests';
import { login } from '@/core/session/signInAndSignUp';
import { useTranslate } from '@/localization/i18n';
import { getOnBoarding } from '@/services/analytics/trackEvent';
import { useAppDispatch } from '@/store/store';
import { emailField } from './accountFields';
import { FieldsWithSubmitButton } from './FieldsWithSubmitButton';
import { PastureIllustration } from './PastureIllustration';
import { SignInHeading } from './SignInHeading';
import { SocialSignInButtons } from './SocialSignInButtons';
import { useSignInNavigation, useSignInParams } from './signInNavigation';
import { useDiscardUnsentRecordsQuestion } from './useDiscardUnsentRecordsQuestion';
import { useSocialSignIn } from './useSocialSignIn';

const fields: FieldDefinition<Record<'EMAIL' | 'PASSWORD', string>>[] = [
  emailField,
  {
    name: 'PASSWORD',
    label: 'PASSWORD',
    placeholder: 'PASSWORD_PLACEHOLDER',
    checks: [required],
    secure: true,
    autoComplete: 'current-password',
  },
];

export function LoginScreen() {
  const t = useTranslate();
  const dispatch = useAppDispatch();
  const navigation = useSignInNavigation();
  const { token, userId, email } = useSignInParams<'Login'>() ?? {};
  const { busy, toast, clearError, attempt } = useActionRunner();
  const { mayDiscard, question } = useDiscardUnsentRecordsQuestion();
  const signInWith = useSocialSignIn({ screen: 'Login', mayDiscard, attempt });
  const form = useFormFields({ defaultValues: { EMAIL: '', PASSWORD: '' } });
  useReportTimeOnScreen(ONBOARDING_EVENT_INFO.user_login_time);

  useEffect(() => {
    if (!token || !userId) return;
    dispatch(confirmEmail({ token, userId })).then(
      () => navigation.setParams({ token: undefined, userId: undefined }),
      (failure) => console.log('screens => Login => runConfirmPassword Exception Error:', failure),
    );
  }, [dispatch, navigation, token, userId]);

  const { clearErrors, setValue } = form;
  useEffect(() => {
    if (email) setValue('EMAIL', email);
  }, [email, setValue]);
  useFocusEffect(
    useCallback(() => {
      clearError();
      clearErrors();
    }, [clearError, clearErrors]),
  );

  const signIn = form.submit(({ EMAIL, PASSWORD }) =>
    attempt('screens => Login => handleLogin Exception Error:', () =>
      dispatch(login({ email: EMAIL, password: PASSWORD }, mayDiscard)),
    ),
  );

  return (
    <Screen toast={toast}>
      <PastureIllustration formHeight={570} />
      <SignInHeading title={t('WELCOME')} text={t('SIGN_IN_TO_CONTINUE')} />
      <FieldsWithSubmitButton
        form={form}
        fields={fields}
        onSubmit={signIn}
        onFocus={clearError}
        submitLabel={t('SIGN_IN')}
        busy={busy}
      >
        <Button
          look="quiet"
          label={t('FORGOT_PASSWORD')}
          onPress={() => {
            getOnBoarding(ONBOARDING_EVENT_INFO.user_login_forgot_password);
            navigation.navigate('ForgotPassword');
          }}
          style={styles.forgot}
        />
      </FieldsWithSubmitButton>
      <SocialSignInButtons purpose="signIn" disabled={busy} onPress={signInWith} />
      <View style={styles.or}>
        <View style={styles.line} />
        <Text variant="caption">{t('OR')}</Text>
        <View style={styles.line} />
      </View>
      <Button
        look="outline"
        label={t('CREATE_NEW_ACCOUNT')}
        onPress={() => {
          getOnBoarding(ONBOARDING_EVENT_INFO.user_login_click_register);
          navigation.navigate('Signup');
        }}
      />
      {question}
    </Screen>
  );
}

const styles = StyleSheet.create({
  forgot: { alignSelf: 'flex-end', marginVertical: -spacing.m },
  or: { flexDirection: 'row', alignItems: 'center', gap: spacing.m },
  line: { flex: 1, height: 1, backgroundColor: themeColors.line },
});
