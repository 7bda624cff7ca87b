import { useNavigation } from '@react-navigation/native';
import { type ReactNode, useState } from 'react';
import { FormButtons } from '@/components/FormButtons';
import { FormFields, useFormFields } from '@/components/fields/FormFields';
import { useFormChanged } from '@/components/fields/useFormChanged';
import { Header } from '@/components/Header';
import { useActionRunner } from '@/components/hooks/useActionRunner';
import { useUnsavedChangesGuard } from '@/components/hooks/useUnsavedChangesGuard';
import { Screen } from '@/components/Screen';
import { ConfirmSheet } from '@/components/sheets/ConfirmSheet';
import { ROLE } from '@/constants/userRolesAndPermissions';
import { updateUserPreferences } from '@/core/preferences/saveRanchPreferences';
import type { Preference } from '@/database/tables/jsonColumnContents';
import { useTranslate } from '@/localization/i18n';
import { useUser } from '@/store/ranchDataHooks';
import { useAppDispatch, useAppSelector } from '@/store/store';
import { getFieldsToSave } from '@/utils/mergeConcurrentChanges';
import {
  createPreferenceFields,
  getPreferenceFormValues,
  type PreferenceFormValues,
} from './preferenceFields';

const CLOSE_DELAY_MS = 3000;

interface Props {
  title: string;
  /** Tabs between the header and the form, if the form is shown in a tab. */
  tabs?: ReactNode;
}

/**
 * Form for the ranch's preferences, such as its units. Only the owner of the ranch can change them.
 */
export function PreferencesForm(props: Props) {
  const preferences =
    useAppSelector(({ userPreferences }) => userPreferences.userPreferences?.userPreferences) ?? [];
  // A new phone has no preferences until its first sync has downloaded them. The key then starts the
  // form anew, because a form reads its initial values only once.
  return (
    <FormWithValues key={String(preferences.length > 0)} preferences={preferences} {...props} />
  );
}

function FormWithValues({
  title,
  tabs,
  preferences,
}: Props & { preferences: readonly Preference[] }) {
  const t = useTranslate();
  const dispatch = useAppDispatch();
  const navigation = useNavigation();
  const owner = useUser().roleId === ROLE.OWNER;
  const { attempt, busy, finish, finished: saved, toast } = useActionRunner();
  const [initial] = useState(() => getPreferenceFormValues(preferences));
  const form = useFormFields<PreferenceFormValues>({ defaultValues: initial });
  const isChanged = ({ fieldKey }: { fieldKey: string }) => form.getFieldState(fieldKey).isDirty;
  const [confirming, setConfirming] = useState(false);
  const guard = useUnsavedChangesGuard({ unsaved: useFormChanged(form) && !saved });
  const leave = () => {
    guard.release();
    navigation.goBack();
  };

  const save = form.submit(async (values) => {
    // Does not save the other preferences, because a sync may have updated them while the form was
    // open.
    const toSave = getFieldsToSave(form.savedFields, initial, values);
    const changed = preferences
      .filter(({ fieldKey }) => fieldKey in toSave)
      .map((preference) => ({ ...preference, fieldValue: String(values[preference.fieldKey]) }));
    if (!(await attempt('preferences', () => dispatch(updateUserPreferences(changed))))) return;
    finish(t('PREFERENCES_UPDATED'), CLOSE_DELAY_MS, navigation.goBack);
  });
  const changesUnit = () =>
    preferences.some((preference) => preference.fieldType === 'Select' && isChanged(preference));

  return (
    <Screen
      header={
        <>
          <Header title={title} onBack={saved ? undefined : guard.goBack} bottomLine={!tabs} />
          {tabs}
        </>
      }
      footer={
        owner && (
          <FormButtons
            onSave={() => (changesUnit() ? setConfirming(true) : save())}
            onCancel={leave}
            loading={busy}
            saved={saved}
          />
        )
      }
      toast={toast}
      scrollRef={form.scrollRef}
      saving={busy || saved}
    >
      <FormFields
        form={form}
        fields={createPreferenceFields(preferences, () => !owner || saved, t)}
      />
      {guard.confirmSheet}
      <ConfirmSheet
        open={confirming}
        onClose={() => setConfirming(false)}
        warningIcon
        title={t('ALERT')}
        message={t('RANCH_PREFERENCES_ALERT_MESSAGE')}
        onConfirm={save}
      />
    </Screen>
  );
}
