import { useNavigation } from '@react-navigation/native';
import type { ComponentType } from 'react';
import { EmptyState } from '@/components/EmptyState';
import { Header } from '@/components/Header';
import { Screen } from '@/components/Screen';
import { ROLE } from '@/constants/ids';
import { useTranslate } from '@/localization/i18n';
import type { TranslationKey } from '@/localization/translationKey';
import { useUser } from '@/store/hooks';

/** A screen for the owner of the ranch; an address or a notification may lead others there, too. */
export const ownersOnly = (title: TranslationKey, Owners: ComponentType) =>
  function OwnersOnly() {
    return useUser()?.roleId === ROLE.OWNER ? <Owners /> : <Denied title={title} />;
  };

function Denied({ title }: { title: TranslationKey }) {
  const t = useTranslate();
  const navigation = useNavigation();
  return (
    <Screen header={<Header title={t(title)} onBack={navigation.goBack} />}>
      <EmptyState scene="workers" message={t('PERMISSION_DENIED')} />
    </Screen>
  );
}
