import { useTranslate } from '@/localization/i18n';
import { NoticeScreen, RoundIcon } from './NoticeScreen';
import { useSignInNavigation } from './signInNavigation';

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
