import { View } from 'react-native';
import { FormButtons } from '@/components/FormButtons';
import { minLength, required, sameAs } from '@/components/fields/checks';
import { type Field, Fields, useFields } from '@/components/fields/Fields';
import { useAttempt } from '@/components/hooks/useAttempt';
import { BottomSheet, type SheetProps } from '@/components/sheets/BottomSheet';
import { Text } from '@/components/Text';
import { space } from '@/components/theme';
import { updateProfile } from '@/core/session/account';
import { useTranslate } from '@/localization/i18n';
import { useAppDispatch } from '@/store/store';
import { useStoredProfile } from './useStoredProfile';

const newPassword = {
  maxLength: 50,
  secure: true,
  capitalize: false,
  autoComplete: 'new-password',
} as const;
const checks = [required, minLength(8, 'PASSWORD_LENGTH_ERROR')];

const fields: Field<{ PASSWORD: string; CONFIRM_PASSWORD: string }>[] = [
  {
    ...newPassword,
    name: 'PASSWORD',
    label: 'NEW_PASSWORD',
    placeholder: 'PLACEHOLDER_PASSWORD',
    checks,
    checkedWith: 'CONFIRM_PASSWORD',
  },
  {
    ...newPassword,
    name: 'CONFIRM_PASSWORD',
    label: 'CONFIRM_NEW_PASSWORD',
    placeholder: 'PLACEHOLDER_CONFIRM_PASSWORD',
    checks: [...checks, sameAs('PASSWORD', 'INCORRECT_PASSWORD')],
  },
];

/** Asks for a new password twice. What was typed is gone with the sheet. */
export function PasswordSheet({
  open,
  onClose,
  onChanged,
}: SheetProps & { onChanged: () => void }) {
  const t = useTranslate();
  const dispatch = useAppDispatch();
  const profile = useStoredProfile();
  const { attempt, busy, clearError, toast } = useAttempt();
  const form = useFields({ start: { PASSWORD: '', CONFIRM_PASSWORD: '' } });

  const close: SheetProps['onClose'] = (by) => {
    form.reset();
    clearError();
    onClose(by);
  };

  const update = form.submit(async ({ PASSWORD: password }) => {
    const change = () => dispatch(updateProfile({ ...profile, password }));
    if (!(await attempt('profile: password', change))) return;
    close('button');
    onChanged();
  });

  return (
    <BottomSheet
      open={open}
      onClose={close}
      title={t('CHANGE_PASSWORD')}
      closeButton
      footer={
        <FormButtons
          saveLabel={t('UPDATE')}
          onSave={update}
          onCancel={() => close('button')}
          loading={busy}
        />
      }
    >
      <View style={{ gap: space.field }}>
        <Text>{t('TYPE_CONFIRM_NEW_PASSWORD')}</Text>
        <Fields form={form} fields={fields} onSubmit={update} />
        {toast}
      </View>
    </BottomSheet>
  );
}
