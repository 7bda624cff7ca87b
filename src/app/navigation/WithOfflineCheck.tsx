import { useNavigation } from '@react-navigation/native';
import type { ReactNode } from 'react';
import { EmptyState } from '@/components/EmptyState';
import { Header } from '@/components/Header';
import { Screen } from '@/components/Screen';
import { useTranslate } from '@/localization/i18n';
import type { TranslationKey } from '@/localization/translationKey';
import { useIsOffline } from '../useIsOffline';

interface Props {
  /** Title that the screen has while the device has no connection. */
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
 * Shows a message in place of a screen while the device has no connection. For screens whose
 * content comes from the internet.
 */
export const WithOfflineCheck = ({ title, children }: Props) =>
  useIsOffline() ? <OfflineView title={title} /> : children;
