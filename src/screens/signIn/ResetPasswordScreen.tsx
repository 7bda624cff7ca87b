import { Button } from '@/components/Button';
import { type FieldDefinition, useFormFields } from '@/components/fields/FormFields';
import { sameAsField } from '@/components/fields/validators';
import { useActionRunner } from '@/components/hooks/useActionRunner';
import { Screen } from '@/components/Screen';
import { resetPassword } from '@/core/session/accountRequests';
import { useTranslate } from '@/localization/i18n';
import { useAppDispatch } from '@/store/store';
import { newPasswordField } from './accountFields';
import { FieldsWithSubmitButton } from './FieldsWithSubmitButton';
import { SignInHeading } from './SignInHeading';
import { useSignInNavigation, useSignInParams } from './signInNavigation';

const fields: FieldDefinition<Record<'PASSWORD' | 'CONFIRM_PASSWORD', string>>[] = [
  { ...newPasswordField, alsoChecks: 'CONFIRM_PASSWORD' },
  {
    ...newPasswordField,
    name: 'CONFIRM_PASSWORD',
    label: 'CONFIRM_PASSWORD',
    placeholder: 'PLACEHOLDER_CONFIRM_PASSWORD',
    checks: [...newPasswordField.checks, sameAsField('PASSWORD', 'PASSWORD_MISSMATCH')],
  },
];

/** Form for choosing a new password. Users open it with the link in an e-mail. */
export function ResetPasswordScreen() {
  const t = useTranslate();
  const dispatch = useAppDispatch();
  const navigation = useSignInNavigation();
  // Restores the "+" characters of the token in the e-mail's link, because they arrive as spaces.
  const token = (useSignInParams<'ResetPassword'>()?.token ?? '').replace(/ /g, '+');
  const { busy, toast, clearError, attempt } = useActionRunner();
  const form = useFormFields({ defaultValues: { PASSWORD: '', CONFIRM_PASSWORD: '' } });

  const submit = form.submit(async ({ PASSWORD }) => {
    const context = 'screens => ResetPassword => handleResetPassword Exception Error:';
    if (await attempt(context, () => dispatch(resetPassword(PASSWORD, token)))) {
      navigation.reset({ index: 0, routes: [{ name: 'PostConfirmation' }] });
    }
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
      <SignInHeading title={t('RESET_YOUR_PASSWORD')} />
      <FieldsWithSubmitButton
        form={form}
        fields={fields}
        onSubmit={submit}
        onFocus={clearError}
        submitLabel={t('SUBMIT')}
        busy={busy}
      />
    </Screen>
  );
}
