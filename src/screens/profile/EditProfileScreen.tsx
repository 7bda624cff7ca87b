import { useNavigation } from '@react-navigation/native';
import { useEffect, useState } from 'react';
import { StyleSheet } from 'react-native';
import { FormButtons } from '@/components/FormButtons';
import { type Field, Fields, useFields } from '@/components/fields/Fields';
import { useFormChanged } from '@/components/fields/useFormChanged';
import { matchesPattern, required } from '@/components/fields/validators';
import { Header } from '@/components/Header';
import { useAttempt } from '@/components/hooks/useAttempt';
import { useLeaveGuard } from '@/components/hooks/useLeaveGuard';
import { useScreenTimeout } from '@/components/hooks/useScreenTimeout';
import { Screen } from '@/components/Screen';
import { ConfirmSheet } from '@/components/sheets/ConfirmSheet';
import { Text } from '@/components/Text';
import { Toast } from '@/components/Toast';
import { Touchable } from '@/components/Touchable';
import { size, tone } from '@/components/theme';
import { ROLE } from '@/constants/serverIds';
import { updateProfile } from '@/core/session/account';
import { getLanguages, loadTranslations, selectLanguage } from '@/core/session/languages';
import { roleOf } from '@/core/workers/role';
import { useTranslate } from '@/localization/i18n';
import { createSessionCheck } from '@/services/session/sessionGuard';
import { useOnline, useUser } from '@/store/hooks';
import { availableLanguages } from '@/store/languages';
import { useAppDispatch, useAppSelector } from '@/store/store';
import { changedFields } from '@/utils/mergeChanges';
import { checkInputValidity } from '@/utils/validationPatterns';
import { openRoute } from '../navigation';
import { pushEverything, signOutForLanguage } from './signOutForLanguage';

const SAVED_MS = 3000;
const SIGN_OUT_MS = 5000;

interface Values {
  FULL_NAME: string;
  RANCH_NAME: string;
  LANGUAGE: number;
  /** Only shown. */
  EMAIL: string;
  ROLE: string;
}

const name = {
  maxLength: 25,
  checks: [required, matchesPattern(checkInputValidity, 'ONLY_NUMBERS_ALPHANUMERIC_ALLOWED')],
};

/** A new language signs the user out, once everything is sent. */
export function EditProfileScreen() {
  const t = useTranslate();
  const dispatch = useAppDispatch();
  const navigation = useNavigation();
  const online = useOnline();
  const user = useUser();
  const { id: userId, fullName, email, roleId } = user;
  const { ranch, language } = useAppSelector(({ user }) => user);
  const languages = useAppSelector(availableLanguages);
  const [opened] = useState({
    fullName,
    ranchName: ranch?.name ?? '',
    languageId: language?.id ?? 1,
  });
  const before = opened.languageId;
  const after = useScreenTimeout();
  const { attempt, busy, toast } = useAttempt();
  const [sending, setSending] = useState(false);
  const [saved, setSaved] = useState(false);
  /** What is saved once the new language is confirmed. */
  const [asked, setAsked] = useState<Values>();
  const form = useFields<Values>({
    defaultValues: {
      FULL_NAME: opened.fullName,
      EMAIL: email,
      ROLE: roleOf(user, t),
      RANCH_NAME: opened.ranchName,
      LANGUAGE: before,
    },
  });
  const guard = useLeaveGuard({ unsaved: useFormChanged(form) && !saved });
  useEffect(() => {
    dispatch(getLanguages()).catch(console.log);
  }, [dispatch]);

  const fields: Field<Values>[] = [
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
    const leaves = LANGUAGE !== before;
    setSending(leaves);
    const done = await attempt('profile: edit', async () => {
      if (leaves && !(await dispatch(pushEverything()))) throw new Error(t('SYNC_ERROR'));
      const typed = { fullName: FULL_NAME, ranchName: RANCH_NAME, languageId: LANGUAGE };
      await dispatch(updateProfile({ userId, ...changedFields(opened, typed) }));
    });
    setSending(false);
    if (!done) return;
    if (language) dispatch(selectLanguage(language));
    void loadTranslations();
    guard.release();
    setSaved(true);
    after(SAVED_MS, navigation.goBack);
    // Wherever the user has gone by then.
    if (leaves) {
      setTimeout(() => {
        if (stillSignedIn()) dispatch(signOutForLanguage()).catch(console.log);
      }, SIGN_OUT_MS);
    }
  };

  const update = form.submit((values) =>
    values.LANGUAGE === before ? save(values) : setAsked(values),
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
      loading={sending && t('SYNC_IN_PROGRESS')}
    >
      <Fields form={form} fields={fields} onSubmit={update} />
      <Touchable role="link" onPress={() => openRoute('DeleteAccount')} style={styles.link}>
        <Text color={tone.errorText} style={styles.underlined}>
          {t('DELETE_ACCOUNT')}
        </Text>
      </Touchable>
      {guard.confirmSheet}
      <ConfirmSheet
        open={asked !== undefined}
        onClose={() => setAsked(undefined)}
        warningIcon
        title={t('LANGUAGE_CHANGE')}
        message={t('LANGUAGE_CHANGE_DESCRIPTION')}
        onConfirm={() => asked && save(asked)}
      />
    </Screen>
  );
}

const styles = StyleSheet.create({
  link: { alignSelf: 'flex-start', justifyContent: 'center', minHeight: size.touch },
  underlined: { textDecorationLine: 'underline' },
});
