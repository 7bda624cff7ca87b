import { useNavigation } from '@react-navigation/native';
import { useEffect, useState } from 'react';
import { StyleSheet } from 'react-native';
import { FormButtons } from '@/components/FormButtons';
import { type FieldDefinition, FormFields, useFormFields } from '@/components/fields/FormFields';
import { useFormChanged } from '@/components/fields/useFormChanged';
import { matchesPattern, required } from '@/components/fields/validators';
import { Header } from '@/components/Header';
import { useActionRunner } from '@/components/hooks/useActionRunner';
import { useSetTimeoutWhileFocused } from '@/components/hooks/useSetTimeoutWhileFocused';
import { useUnsavedChangesGuard } from '@/components/hooks/useUnsavedChangesGuard';
import { Screen } from '@/components/Screen';
import { ConfirmSheet } from '@/components/sheets/ConfirmSheet';
import { Text } from '@/components/Text';
import { Toast } from '@/components/Toast';
import { Touchable } from '@/components/Touchable';
import { size, themeColors } from '@/components/theme';
import { getTranslatedRoleName, ROLE } from '@/constants/userRolesAndPermissions';
import { updateProfile } from '@/core/session/accountRequests';
import { getLanguages, loadTranslations, selectLanguage } from '@/core/session/languageSelection';
import { useTranslate } from '@/localization/i18n';
import { createSessionCheck } from '@/services/session/sessionGuard';
import { getLanguageChoicesFromStore } from '@/store/getLanguageChoicesFromStore';
import { useOnline, useUser } from '@/store/ranchDataHooks';
import { useAppDispatch, useAppSelector } from '@/store/store';
import { checkInputValidity } from '@/utils/inputPatterns';
import { getFieldsToSave } from '@/utils/mergeConcurrentChanges';
import { openRoute } from '../navigation';
import { sendPendingRecords, signOutAfterLanguageChange } from './signOutAfterLanguageChange';

const CLOSE_DELAY_MS = 3000;
const SIGN_OUT_DELAY_MS = 5000;

interface Values {
  FULL_NAME: string;
  RANCH_NAME: string;
  LANGUAGE: number;
  /** Users can't change their e-mail address and their role. */
  EMAIL: string;
  ROLE: string;
}

const name = {
  maxLength: 25,
  checks: [required, matchesPattern(checkInputValidity, 'ONLY_NUMBERS_ALPHANUMERIC_ALLOWED')],
};

/**
 * Form for the user's name, ranch and language. After a change of the language, the app sends all
 * pending records to the server and signs the user out.
 */
export function EditProfileScreen() {
  const t = useTranslate();
  const dispatch = useAppDispatch();
  const navigation = useNavigation();
  const online = useOnline();
  const user = useUser();
  const { id: userId, fullName, email, roleId } = user;
  const { ranch, language } = useAppSelector(({ user }) => user);
  const languages = useAppSelector(getLanguageChoicesFromStore);
  const [initial] = useState({
    fullName,
    ranchName: ranch?.name ?? '',
    languageId: language?.id ?? 1,
  });
  const initialLanguageId = initial.languageId;
  const callLater = useSetTimeoutWhileFocused();
  const { attempt, busy, toast } = useActionRunner();
  const [sending, setSending] = useState(false);
  const [saved, setSaved] = useState(false);
  /** The values of the profile form while the app asks whether to change the language. */
  const [unconfirmedValues, setUnconfirmedValues] = useState<Values>();
  const form = useFormFields<Values>({
    defaultValues: {
      FULL_NAME: initial.fullName,
      EMAIL: email,
      ROLE: getTranslatedRoleName(user, t),
      RANCH_NAME: initial.ranchName,
      LANGUAGE: initialLanguageId,
    },
  });
  const guard = useUnsavedChangesGuard({ unsaved: useFormChanged(form) && !saved });
  useEffect(() => {
    dispatch(getLanguages()).catch(console.log);
  }, [dispatch]);

  const fields: FieldDefinition<Values>[] = [
    { ...name, name: 'FULL_NAME', label: 'FULL_NAME', capitalize: false, locked: () => saved },
    { name: 'EMAIL', label: 'EMAIL', locked: () => true },
    { name: 'ROLE', label: 'ROLE', locked: () => true },
    {
      ...name,
      name: 'RANCH_NAME',
      label: 'RANCH_NAME',
      locked: () => saved || roleId !== ROLE.OWNER,
    },
    {
      name: 'LANGUAGE',
      label: 'LANGUAGE',
      placeholder: 'SELECT_LANGUAGE',
      control: 'select',
      options: languages,
      hideSearch: true,
      checks: [required],
      locked: () => saved,
    },
  ];

  const save = async ({ FULL_NAME, RANCH_NAME, LANGUAGE }: Values) => {
    const stillSignedIn = createSessionCheck();
    const language = languages.find(({ id }) => id === LANGUAGE);
    const changesLanguage = LANGUAGE !== initialLanguageId;
    setSending(changesLanguage);
    const done = await attempt('profile: edit', async () => {
      if (changesLanguage && !(await dispatch(sendPendingRecords())))
        throw new Error(t('SYNC_ERROR'));
      const newValues = { fullName: FULL_NAME, ranchName: RANCH_NAME, languageId: LANGUAGE };
      const changes = getFieldsToSave(form.savedFields, initial, newValues);
      await dispatch(updateProfile({ userId, ...changes }));
    });
    setSending(false);
    if (!done) return;
    if (language) dispatch(selectLanguage(language));
    void loadTranslations();
    guard.release();
    setSaved(true);
    callLater(CLOSE_DELAY_MS, navigation.goBack);
    // After a change of the language, signs the user out even if they have left this screen. If
    // another user has signed in since the change, that user stays signed in.
    if (changesLanguage) {
      setTimeout(() => {
        if (stillSignedIn()) dispatch(signOutAfterLanguageChange()).catch(console.log);
      }, SIGN_OUT_DELAY_MS);
    }
  };

  const update = form.submit((values) =>
    values.LANGUAGE === initialLanguageId ? save(values) : setUnconfirmedValues(values),
  );

  return (
    <Screen
      header={<Header title={t('EDIT_PROFILE')} onBack={guard.goBack} />}
      footer={
        <FormButtons
          saveLabel={t('UPDATE')}
          onSave={update}
          onCancel={() => {
            guard.release();
            navigation.goBack();
          }}
          loading={busy}
          saved={saved}
          offline={!online}
        />
      }
      toast={saved ? <Toast text={t('PROFILE_UPDATED')} /> : toast}
      scrollRef={form.scrollRef}
      saving={busy || saved}
      loading={sending && t('SYNC_IN_PROGRESS')}
    >
      <FormFields form={form} fields={fields} onSubmit={update} />
      <Touchable role="link" onPress={() => openRoute('DeleteAccount')} style={styles.link}>
        <Text color={themeColors.errorText} style={styles.underlined}>
          {t('DELETE_ACCOUNT')}
        </Text>
      </Touchable>
      {guard.confirmSheet}
      <ConfirmSheet
        open={unconfirmedValues !== undefined}
        onClose={() => setUnconfirmedValues(undefined)}
        warningIcon
        title={t('LANGUAGE_CHANGE')}
        message={t('LANGUAGE_CHANGE_DESCRIPTION')}
        onConfirm={() => unconfirmedValues && save(unconfirmedValues)}
      />
    </Screen>
  );
}

const styles = StyleSheet.create({
  link: { alignSelf: 'flex-start', justifyContent: 'center', minHeight: size.touch },
  underlined: { textDecorationLine: 'underline' },
});
