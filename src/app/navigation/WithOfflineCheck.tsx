import { useNavigation } from '@react-navigation/native';
import type { ReactNode } from 'react';
import { EmptyState } from '@/components/EmptyState';
import { Header } from '@/components/Header';
import { Screen } from '@/components/Screen';
import { useTranslate } from '@/localization/i18n';
import type { TranslationKey } from '@/localization/translationKey';
import { useOnline } from '@/store/hooks';

interface Props {
  /** Title of the screen while there is no connection. */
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

/**
 * Shows a message instead of `children` while there is no connection. For screens that load their
 * content from the internet.
 */
export function WithOfflineCheck({ title, children }: Props) {
  const isConnected = useOnline();
  return isConnected ? children : <OfflineView title={title} />;
}
