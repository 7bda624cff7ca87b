import { type FieldDefinition, useFormFields } from '@/components/fields/FormFields';
import { minLength, required, sameAsField } from '@/components/fields/validators';
import { useActionRunner } from '@/components/hooks/useActionRunner';
import type { SheetProps } from '@/components/sheets/BottomSheet';
import { FormSheet } from '@/components/sheets/FormSheet';
import { updateProfile } from '@/core/session/accountRequests';
import { useTranslate } from '@/localization/i18n';
import { useUser } from '@/store/ranchDataHooks';
import { useAppDispatch } from '@/store/store';

const newPassword = {
  maxLength: 50,
  secure: true,
  capitalize: false,
  autoComplete: 'new-password',
} as const;
const checks = [required, minLength(8, 'PASSWORD_LENGTH_ERROR')];

const fields: FieldDefinition<Record<'EMAIL' | 'PASSWORD' | 'CONFIRM_PASSWORD', string>>[] = [
  // Password managers store the new password under this address.
  { name: 'EMAIL', label: 'EMAIL', locked: () => true, autoComplete: 'username' },
  {
    ...newPassword,
    name: 'PASSWORD',
    label: 'NEW_PASSWORD',
    placeholder: 'PLACEHOLDER_PASSWORD',
    checks,
    alsoChecks: 'CONFIRM_PASSWORD',
  },
  {
    ...newPassword,
    name: 'CONFIRM_PASSWORD',
    label: 'CONFIRM_NEW_PASSWORD',
    placeholder: 'PLACEHOLDER_CONFIRM_PASSWORD',
    checks: [...checks, sameAsField('PASSWORD', 'INCORRECT_PASSWORD')],
  },
];

/** Bottom sheet for changing the user's password. */
export function PasswordSheet({
  open,
  onClose,
  onChanged,
}: SheetProps & { onChanged: () => void }) {
  const t = useTranslate();
  const dispatch = useAppDispatch();
  const { id: userId, email } = useUser();
  const { attempt, busy, clearError, toast } = useActionRunner();
  const form = useFormFields({
    defaultValues: { EMAIL: email, PASSWORD: '', CONFIRM_PASSWORD: '' },
  });

  const close: SheetProps['onClose'] = (by) => {
    clearError();
    onClose(by);
  };

  const cancel: SheetProps['onClose'] = (by) => {
    // When the fields disappear, password managers store the password that they contain.
    form.reset();
    close(by);
  };

  const update = form.submit(async ({ PASSWORD: password }) => {
    const change = () => dispatch(updateProfile({ userId, password }));
    if (!(await attempt('profile: password', change))) return;
    close('button');
    onChanged();
  });

  return (
    <FormSheet
      {...{ open, form, fields, busy, toast }}
      onClose={cancel}
      title={t('CHANGE_PASSWORD')}
      message={t('TYPE_CONFIRM_NEW_PASSWORD')}
      saveLabel={t('UPDATE')}
      onSave={update}
    />
  );
}
