import { memo, type ReactNode, useDeferredValue, useState } from 'react';
import { FlatList, RefreshControl, StyleSheet, View } from 'react-native';
import { useTranslate } from '@/localization/i18n';
import { Button } from '../Button';
import { EmptyState } from '../EmptyState';
import { SearchField } from '../fields/SearchField';
import { useAttempt } from '../hooks/useAttempt';
import type { IllustrationName } from '../illustrations';
import { useTextScale } from '../textScale';
import { space } from '../theme';
import { DelayedSpinner } from './DelayedSpinner';

/** Below the last row, for the floating button. */
const CLEAR = 96;

interface Nothing {
  illustration?: IllustrationName;
  message: string;
  description?: string;
  /** The next step, such as a button that adds the first one. */
  action?: ReactNode;
}

interface Props<Item> {
  items: readonly Item[];
  /** Draws one; only when the item itself has changed, so that it must not read anything that changes. */
  row: (item: Item, chosen: boolean) => ReactNode;
  /** For rows that can be chosen; one is drawn again when it is. */
  isChosen?: (item: Item) => boolean;
  keyOf?: (item: Item) => string;
  search?: { value: string; onChange: (text: string) => void; placeholder?: string };
  /** Filters are set: an empty list is then no empty ranch. */
  filtered?: boolean;
  /** The first rows are on their way. */
  loading?: boolean;
  /** Why nothing could be loaded. */
  error?: string;
  onRetry?: () => unknown;
  /** Asked for more near the end of the list. */
  onEndReached?: () => unknown;
  /** Pulls the list down to ask the back end for news. */
  onRefresh?: () => Promise<unknown>;
  empty: Nothing;
  /** Above the rows, and scrolls away with them: a notice, a count, the record that they belong to. */
  top?: ReactNode;
  /** A `FloatingButton`; the last row can be moved clear of it. */
  floating?: ReactNode;
  /** Rows are cards with room between them. */
  cards?: boolean;
}

/**
 * Every list of records: searched, in pages, with its own words for loading, failing, finding
 * nothing and having nothing. `<Screen scroll={false}><RecordList items={found} row={…} search={search} empty={…} /></Screen>`
 */
export function RecordList<Item extends { id?: string | number }>({
  items,
  row,
  isChosen,
  keyOf = ({ id }) => String(id),
  search,
  filtered = false,
  loading = false,
  error,
  onRetry,
  onEndReached: onEnd,
  onRefresh,
  empty,
  top,
  floating,
  cards = false,
}: Props<Item>) {
  const t = useTranslate();
  const scale = useTextScale();
  const { attempt, busy: refreshing, toast } = useAttempt();
  const searched = Boolean(search?.value.trim()) || filtered;
  const trouble = error && (
    <EmptyState
      illustration={items.length > 0 ? undefined : 'trouble'}
      message={error}
      action={onRetry && <Button look="outline" label={t('TRY_AGAIN')} onPress={onRetry} />}
    />
  );
  const nothing = loading ? (
    <DelayedSpinner />
  ) : searched ? (
    <EmptyState
      illustration="search"
      message={t('NO_RESULT_FOUND')}
      description={t('NO_RESULT_FOUND_DESCRIPTION')}
    />
  ) : (
    <EmptyState {...empty} />
  );
  return (
    <View style={styles.list}>
      {(search || toast) && (
        <View style={styles.head}>
          {search && <SearchField {...search} />}
          {toast}
        </View>
      )}
      <FlatList
        ListHeaderComponent={
          top ? <View style={[styles.top, cards && styles.card]}>{top}</View> : undefined
        }
        data={items}
        keyExtractor={keyOf}
        renderItem={({ item }) => (
          <Line item={item} row={row} chosen={isChosen?.(item) ?? false} card={cards} />
        )}
        ListEmptyComponent={trouble || nothing}
        ListFooterComponent={(items.length > 0 && trouble) || undefined}
        keyboardShouldPersistTaps="handled"
        keyboardDismissMode="on-drag"
        contentContainerStyle={[
          styles.content,
          cards && !search && styles.first,
          Boolean(floating) && { paddingBottom: CLEAR * scale },
        ]}
        initialNumToRender={10}
        maxToRenderPerBatch={3}
        windowSize={7}
        onEndReached={onEnd}
        onEndReachedThreshold={0.7}
        refreshControl={
          onRefresh && (
            <RefreshControl
              refreshing={refreshing}
              onRefresh={() => void attempt('list: refresh', onRefresh)}
            />
          )
        }
      />
      {floating}
    </View>
  );
}

interface LineProps<Item> {
  item: Item;
  chosen: boolean;
  row: (item: Item, chosen: boolean) => ReactNode;
  card: boolean;
}

/** Scrolling and selecting draw only the rows that have changed. */
const Line = memo(<Item,>({ item, chosen, row, card }: LineProps<Item>) =>
  card ? <View style={styles.card}>{row(item, chosen)}</View> : row(item, chosen),
) as <Item>(props: LineProps<Item>) => ReactNode;

/** Search in a list that is whole on the phone; typing never waits for it. */
export function useLocalSearch<Item>(
  items: readonly Item[],
  textOf: (item: Item) => string | null | undefined,
) {
  const [value, onChange] = useState('');
  const wanted = useDeferredValue(value).trim().toLowerCase();
  return {
    search: { value, onChange },
    found: wanted ? items.filter((item) => textOf(item)?.toLowerCase().includes(wanted)) : items,
  };
}

const styles = StyleSheet.create({
  list: { flex: 1 },
  head: {
    gap: space.m,
    paddingHorizontal: space.edge,
    paddingTop: space.m,
    paddingBottom: space.s,
  },
  content: { flexGrow: 1, paddingHorizontal: space.edge, paddingBottom: space.edge },
  // As far below the header as the cards of a page that is no list.
  first: { paddingTop: space.m },
  top: { gap: space.field },
  // Within the row: a list that finds nothing at the edge of its window, but a gap, draws all rows.
  card: { paddingVertical: space.xs },
});
