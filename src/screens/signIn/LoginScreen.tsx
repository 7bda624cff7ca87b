import { Controller, useForm } from 'react-hook-form';
import { useTranslation } from 'react-i18next';
import { Button } from '@/components/Button';
import { TextField } from '@/components/fields/TextField';
import { Screen } from '@/components/Screen';
import { Text } from '@/components/Text';
import { login } from '@/core/session/session';
import { getErrorMessage } from '@/services/http/envelope';
import { useAppDispatch } from '@/store/store';
import { EMAIL_REGEX } from '@/utils/patterns';

export function LoginScreen() {
  const { t } = useTranslation();
  const dispatch = useAppDispatch();
  const { control, handleSubmit, setError, formState } = useForm({
    defaultValues: { email: '', password: '' },
  });
  const signIn = handleSubmit((credentials) =>
    dispatch(login(credentials)).catch((error) =>
      setError('root', { message: getErrorMessage(error) }),
    ),
  );
  return (
    <Screen
      footer={<Button label={t('SIGN_IN')} onPress={signIn} loading={formState.isSubmitting} />}
    >
      <Text variant="display" role="heading">
        {t('WELCOME')}
      </Text>
      <Text>{t('SIGN_IN_TO_CONTINUE')}</Text>
      <Controller
        control={control}
        name="email"
        rules={{
          required: t('REQUIRED'),
          pattern: { value: EMAIL_REGEX, message: t('EMAIL_REQUIRED') },
        }}
        render={({ field, fieldState }) => (
          <TextField
            label={t('EMAIL')}
            placeholder={t('EMAIL_PLACEHOLDER')}
            value={field.value}
            onChange={(text) => field.onChange(text.trim())}
            error={fieldState.error?.message}
            required
            capitalize={false}
            inputMode="email"
            autoComplete="email"
          />
        )}
      />
      <Controller
        control={control}
        name="password"
        rules={{ required: t('REQUIRED') }}
        render={({ field, fieldState }) => (
          <TextField
            label={t('PASSWORD')}
            placeholder={t('PASSWORD_PLACEHOLDER')}
            value={field.value}
            onChange={field.onChange}
            error={fieldState.error?.message}
            required
            secure
            autoComplete="current-password"
            returnKeyType="go"
            onSubmitEditing={() => signIn()}
          />
        )}
      />
      {formState.errors.root && <Text role="alert">{formState.errors.root.message}</Text>}
    </Screen>
  );
}
