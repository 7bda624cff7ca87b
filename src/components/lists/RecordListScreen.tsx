import { useNavigation } from '@react-navigation/native';
import type { ReactNode } from 'react';
import { useTranslate } from '@/localization/i18n';
import { useOnline } from '@/store/ranchDataHooks';
import { FloatingButton } from '../FloatingButton';
import { Header } from '../Header';
import type { useLocalData } from '../hooks/useLocalData';
import type { IllustrationName } from '../illustrations';
import { Screen } from '../Screen';
import { RecordList, useLocalSearch } from './RecordList';

interface Props<Item> {
  /**
   * The kind of record. The screen's translation keys contain this word, such as `EMPTY_GROUP` and
   * `SEARCH_WORKER`.
   */
  of: 'GROUP' | 'WORKER';
  /** The picture that is shown while the list is empty. */
  illustration: IllustrationName;
  items: readonly Item[];
  nameOf: (item: Item) => string | null | undefined;
  row: (item: Item) => ReactNode;
  read: Pick<ReturnType<typeof useLocalData>, 'loading' | 'error' | 'retry'>;
  addLabel: string;
  onAdd: () => void;
  toast?: ReactNode;
  /** The sheet that adds a record. */
  children: ReactNode;
}

/**
 * The screen that lists all groups or all workers. Users can search by name, and add records while
 * online.
 */
export function RecordListScreen<Item extends { id?: string | number }>({
  of,
  illustration,
  items,
  nameOf,
  row,
  read,
  addLabel,
  onAdd,
  toast,
  children,
}: Props<Item>) {
  const t = useTranslate();
  const navigation = useNavigation();
  const online = useOnline();
  const { search, found } = useLocalSearch(items, nameOf);
  return (
    <Screen
      scroll={false}
      header={
        <Header
          title={found.length > 0 ? `${t(`${of}S`)} (${found.length})` : t(of)}
          onBack={navigation.goBack}
        />
      }
      toast={toast}
    >
      <RecordList
        items={found}
        row={row}
        search={{ ...search, placeholder: t(`SEARCH_${of}`) }}
        loading={read.loading}
        error={read.error}
        onRetry={read.retry}
        empty={{
          illustration,
          message: t(`EMPTY_${of}`),
          description: t(`EMPTY_${of}_DESCRIPTION`),
        }}
        floating={
          <FloatingButton
            icon="plus"
            label={addLabel}
            disabledReason={!online && t('NO_INTERNET')}
            onPress={onAdd}
          />
        }
      />
      {children}
    </Screen>
  );
}
