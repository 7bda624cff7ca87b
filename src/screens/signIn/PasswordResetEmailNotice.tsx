import { useTranslate } from '@/localization/i18n';
import { Notice, RoundIcon } from './Notice';
import { useSignInNavigation } from './signInNavigation';

export function HelpIsOnWayScreen() {
  const t = useTranslate();
  const navigation = useSignInNavigation();
  return (
    <Notice
      picture={<RoundIcon icon="email" />}
      title={t('HELP_ON_WAY')}
      text={[t('HELP_ON_WAY_INSTRUCTIONS')]}
      buttonLabel={t('BACK_TO_SIGN_IN')}
      onPress={() => navigation.navigate('Login')}
    />
  );
}
