import { useNavigation } from '@react-navigation/native';
import { Header } from '@/components/Header';
import { Screen } from '@/components/Screen';
import { useTranslate } from '@/localization/i18n';
import { config } from '@/platform/config';
import { WebPage } from '@/platform/webPage';

export function PrivacyPolicy() {
  const t = useTranslate();
  const navigation = useNavigation();
  const title = t('PRIVACY_POLICY');
  return (
    <Screen wide scroll={false} header={<Header title={title} onBack={navigation.goBack} />}>
      <WebPage title={title} address={config.PRIVACY_POLICY_URL} />
    </Screen>
  );
}
