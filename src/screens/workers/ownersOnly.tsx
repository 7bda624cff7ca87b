import { useNavigation } from '@react-navigation/native';
import type { ComponentType } from 'react';
import { EmptyState } from '@/components/EmptyState';
import { Header } from '@/components/Header';
import { Screen } from '@/components/Screen';
import { ROLE } from '@/constants/ids';
import { useTranslate } from '@/localization/i18n';
import { useUser } from '@/store/hooks';

/** A screen for the owner of the ranch; an address or a notification may lead others there, too. */
export const ownersOnly = (Owners: ComponentType) =>
  function OwnersOnly() {
    return useUser()?.roleId === ROLE.OWNER ? <Owners /> : <Denied />;
  };

function Denied() {
  const t = useTranslate();
  const navigation = useNavigation();
  return (
    <Screen header={<Header title={t('WORKERS')} onBack={navigation.goBack} />}>
      <EmptyState scene="workers" message={t('PERMISSION_DENIED')} />
    </Screen>
  );
}
