import { useTranslate } from '@/localization/i18n';
import { NoticeScreen, RoundIcon } from './NoticeScreen';
import { useSignInNavigation } from './signInNavigation';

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
