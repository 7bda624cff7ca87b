import { useNavigation } from '@react-navigation/native';
import type { ReactNode } from 'react';
import { EmptyState } from '@/components/EmptyState';
import { Header } from '@/components/Header';
import { Screen } from '@/components/Screen';
import { useTranslate } from '@/localization/i18n';
import type { TranslationKey } from '@/localization/translationKey';
import { useOnline } from '@/store/hooks';

interface Props {
  /** Stands over what is said when there is no connection. */
  title?: TranslationKey;
  children: ReactNode;
}

function OfflineView({ title }: Pick<Props, 'title'>) {
  const t = useTranslate();
  const navigation = useNavigation();
  return (
    <Screen
      header={<Header title={title && t(title)} onBack={navigation.goBack} bottomLine={false} />}
    >
      <EmptyState
        illustration="offline"
        message={t('NO_CONNECTION')}
        description={t('NO_CONNECTION_DESCRIPTION')}
      />
    </Screen>
  );
}

/** For screens whose content lives on the internet alone. */
export function WithOfflineCheck({ title, children }: Props) {
  const isConnected = useOnline();
  return isConnected ? children : <OfflineView title={title} />;
}
