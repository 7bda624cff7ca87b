import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { Button } from '@/components/Button';
import { useActionRunner } from '@/components/hooks/useActionRunner';
import { Icon } from '@/components/icons/Icon';
import type { IconName } from '@/components/icons/icons';
import { illustrations } from '@/components/illustrations';
import { Screen } from '@/components/Screen';
import { Text } from '@/components/Text';
import { cornerRadius, spacing, themeColors } from '@/components/theme';
import { setLoginData } from '@/core/session/startAndEndSession';
import { useTranslate } from '@/localization/i18n';
import { useAppDispatch } from '@/store/store';
import { useSignInNavigation, useSignInParams } from './signInNavigation';

const RoundIcon = ({ icon }: { icon: IconName }) => (
  <View style={styles.medallion}>
    <Icon name={icon} size={48} color={themeColors.action} />
  </View>
);

interface NoticeProps {
  picture: ReactNode;
  title: string;
  /** Lines of text below the title of the screen. */
  text: string[];
  buttonLabel: string;
  onPress: () => unknown;
}

/** Screen with a picture, a message and one button. */
function NoticeScreen({ picture, title, text, buttonLabel, onPress }: NoticeProps) {
  const { toast, attempt } = useActionRunner();
  const runAction = () => attempt('screens => Notice Exception Error:', async () => onPress());
  return (
    <Screen
      style={styles.page}
      footer={<Button label={buttonLabel} onPress={runAction} />}
      toast={toast}
    >
      {picture}
      <View style={styles.words}>
        <Text variant="display" role="heading" style={styles.centred}>
          {title}
        </Text>
        {text.map((line) => (
          <Text key={line} style={styles.centred}>
            {line}
          </Text>
        ))}
      </View>
    </Screen>
  );
}

const styles = StyleSheet.create({
  page: { alignItems: 'center', justifyContent: 'center' },
  words: { gap: spacing.s, maxWidth: 340 },
  centred: { textAlign: 'center' },
  medallion: {
    width: 104,
    height: 104,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1,
    borderColor: themeColors.action,
    borderRadius: cornerRadius.full,
    backgroundColor: themeColors.tinted,
  },
});

/**
 * Tells the user that the account was created. The button signs the user in with the data that the
 * server sent after the sign-up.
 */
export function CongratulationsScreen() {
  const t = useTranslate();
  const dispatch = useAppDispatch();
  const navigation = useSignInNavigation();
  const { response } = useSignInParams<'CongratulationsScreen'>() ?? {};
  return (
    <NoticeScreen
      picture={<illustrations.congratulations width={320} height={240} aria-hidden />}
      title={t('CONGRATULATIONS')}
      text={[t('CREATING_ACCOUNT'), t('TWO_STEP_AWAY')]}
      buttonLabel={t(response ? 'CONTINUE' : 'SIGN_IN')}
      onPress={() =>
        response
          ? dispatch(setLoginData(response, { signedUp: true }))
          : navigation.navigate('Login')
      }
    />
  );
}

export function HelpIsOnWayScreen() {
  const t = useTranslate();
  const navigation = useSignInNavigation();
  return (
    <NoticeScreen
      picture={<RoundIcon icon="email" />}
      title={t('HELP_ON_WAY')}
      text={[t('HELP_ON_WAY_INSTRUCTIONS')]}
      buttonLabel={t('BACK_TO_LOGIN')}
      onPress={() => navigation.navigate('Login')}
    />
  );
}

/**
 * Tells the user that the password was changed. The button clears the navigation history, so that
 * the user can't go back to the e-mail's link, which works only once.
 */
export function PostConfirmation() {
  const t = useTranslate();
  const navigation = useSignInNavigation();
  return (
    <NoticeScreen
      picture={<RoundIcon icon="check" />}
      title={t('PASSWORD_CHANGED')}
      text={[t('PASSWORD_CHANGE_SUCCESSFULLY')]}
      buttonLabel={t('BACK_TO_SIGN_IN')}
      onPress={() => navigation.reset({ index: 0, routes: [{ name: 'Login' }] })}
    />
  );
}
