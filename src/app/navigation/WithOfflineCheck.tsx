import { useNavigation, useRoute } from '@react-navigation/native';
import type { ReactNode } from 'react';
import { EmptyState } from '@/components/EmptyState';
import { Header } from '@/components/Header';
import { Screen } from '@/components/Screen';
import { useTranslate } from '@/localization/i18n';
import { useAppSelector } from '@/store/store';

function OfflineView() {
  const t = useTranslate();
  const navigation = useNavigation();
  const { name } = useRoute();
  return (
    <Screen header={<Header title={name} onBack={navigation.goBack} line={false} />}>
      <EmptyState
        scene="offline"
        message={t('NO_CONNECTION')}
        description={t('NO_CONNECTION_DESCRIPTION')}
      />
    </Screen>
  );
}

/** For screens whose content lives on the internet alone. */
export function WithOfflineCheck({ children }: { children: ReactNode }) {
  const isConnected = useAppSelector(({ network }) => network.isConnected);
  return isConnected ? children : <OfflineView />;
}
