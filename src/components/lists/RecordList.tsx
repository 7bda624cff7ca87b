import { memo, type ReactNode, useDeferredValue, useState } from 'react';
import { FlatList, RefreshControl, StyleSheet, View } from 'react-native';
import { useTranslate } from '@/localization/i18n';
import { useIsPhoneHeldSideways } from '@/platform/heldSideways';
import { closeKeyboardOnDrag } from '@/platform/keyboard';
import { keepRowsOnHiddenScreen } from '@/platform/listOnHiddenScreen';
import { useIsFirstSync } from '@/store/ranchDataHooks';
import { Button } from '../Button';
import { EmptyState } from '../EmptyState';
import { SearchField } from '../fields/SearchField';
import { useActionRunner } from '../hooks/useActionRunner';
import { useFullWidthScrolling } from '../hooks/useFullWidthScrolling';
import type { IllustrationName } from '../illustrations';
import { spacing } from '../theme';
import { useTextScale } from '../userTextSize';
import { DelayedSpinner } from './DelayedSpinner';
import { useScrollToTop } from './useScrollToTop';

/** Space below the last row of a list, so that the floating button doesn't cover the row. */
const FLOATING_BUTTON_SPACE = 96;

interface EmptyListTexts {
  illustration?: IllustrationName;
  message: string;
  description?: string;
  /** A button for the next step, such as adding the first record. */
  action?: ReactNode;
}

interface Props<Item> {
  items: readonly Item[];
  /**
   * Renders a row. Rows are rendered again only if their item, their selection or this function
   * changes. If it uses a value that changes often, the whole list is rendered each time.
   */
  row: (item: Item, chosen: boolean) => ReactNode;
  /** Whether an item is selected, in a list whose rows can be selected. */
  isChosen?: (item: Item) => boolean;
  keyOf?: (item: Item) => string;
  search?: { value: string; onChange: (text: string) => void; placeholder?: string };
  /**
   * True if filters are set. An empty list then says that no record matches the filters, instead of
   * that there are no records.
   */
  filtered?: boolean;
  /**
   * For a list that loads its pages by itself: `loadedKey` from `usePagedList`. When it changes, the
   * list scrolls to its top. Other lists do this when the search text changes.
   */
  loadedKey?: unknown;
  /** True while the first page is loading. */
  loading?: boolean;
  /** The message to show if loading has failed. */
  error?: string;
  onRetry?: () => unknown;
  /** Called near the end of the list, to load the next page. */
  onEndReached?: () => unknown;
  /** Called when the user pulls the list down, to load new data from the server. */
  onRefresh?: () => Promise<unknown>;
  empty: EmptyListTexts;
  /** Content above the rows that scrolls with them, such as a banner or a count. */
  top?: ReactNode;
  /**
   * A `FloatingButton`. The list leaves space below the last row, so that the button doesn't cover
   * it.
   */
  floating?: ReactNode;
  /** Adds gaps between rows that are cards. */
  cards?: boolean;
}

/**
 * A list of records with search, paging and refresh. Has its own texts for loading, for errors, for
 * a search without results, and for an empty list. `<Screen scroll={false}><RecordList
 * items={found} row={…} search={search} empty={…} /></Screen>`
 */
export function RecordList<Item extends { id?: string | number }>({
  items,
  row,
  isChosen,
  keyOf = ({ id }) => String(id),
  search,
  filtered = false,
  loadedKey,
  loading = false,
  error,
  onRetry,
  onEndReached,
  onRefresh,
  empty,
  top,
  floating,
  cards = false,
}: Props<Item>) {
  const t = useTranslate();
  const textScale = useTextScale();
  const fullWidth = useFullWidthScrolling();
  const { attempt, busy: refreshing, toast } = useActionRunner();
  const list = useScrollToTop<Item>(loadedKey ?? search?.value);
  const isFiltered = Boolean(search?.value.trim()) || filtered;
  const errorState = error && (
    <EmptyState
      illustration={items.length > 0 ? undefined : 'trouble'}
      message={error}
      action={onRetry && <Button look="outline" label={t('TRY_AGAIN')} onPress={onRetry} />}
    />
  );
  const isFirstSync = useIsFirstSync();
  const emptyState =
    loading || isFirstSync ? (
      <DelayedSpinner />
    ) : isFiltered ? (
      <EmptyState
        illustration="search"
        message={t('NO_RESULT_FOUND')}
        description={t('NO_RESULT_FOUND_DESCRIPTION')}
      />
    ) : (
      <EmptyState {...empty} />
    );
  // On a phone that is held sideways, the search field scrolls with the list, so that more rows are
  // visible.
  const headScrolls = useIsPhoneHeldSideways();
  const head = (search || toast) && (
    <View style={[styles.head, !headScrolls && styles.headSides]}>
      {search && <SearchField {...search} />}
      {toast}
    </View>
  );
  return (
    <View style={styles.list}>
      {!headScrolls && head}
      <View style={[styles.list, fullWidth.area]}>
        <FlatList
          ref={list}
          ListHeaderComponent={
            <>
              {headScrolls && head}
              {top && <View style={[styles.top, cards && styles.card]}>{top}</View>}
            </>
          }
          data={items}
          keyExtractor={keyOf}
          renderItem={({ item }) => (
            <ListRow item={item} row={row} chosen={isChosen?.(item) ?? false} card={cards} />
          )}
          ListEmptyComponent={errorState || emptyState}
          ListFooterComponent={(items.length > 0 && errorState) || undefined}
          keyboardShouldPersistTaps="handled"
          {...closeKeyboardOnDrag}
          {...keepRowsOnHiddenScreen}
          contentContainerStyle={[
            styles.content,
            fullWidth.content,
            cards && !search && styles.first,
            Boolean(floating) && { paddingBottom: FLOATING_BUTTON_SPACE * textScale },
          ]}
          initialNumToRender={10}
          maxToRenderPerBatch={3}
          windowSize={7}
          onEndReached={onEndReached}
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
      </View>
      {floating}
    </View>
  );
}

interface ListRowProps<Item> {
  item: Item;
  chosen: boolean;
  row: (item: Item, chosen: boolean) => ReactNode;
  card: boolean;
}

/** Renders a row again only if its item, its selection or the function `row` has changed. */
const ListRow = memo(<Item,>({ item, chosen, row, card }: ListRowProps<Item>) =>
  card ? <View style={styles.card}>{row(item, chosen)}</View> : row(item, chosen),
) as <Item>(props: ListRowProps<Item>) => ReactNode;

/**
 * Filters a list in memory by a search text. The typed text is shown before the list is filtered,
 * so that typing stays fast in long lists.
 */
export function useLocalSearch<Item>(
  items: readonly Item[],
  textOf: (item: Item) => string | null | undefined,
) {
  const [value, onChange] = useState('');
  const query = useDeferredValue(value).trim().toLowerCase();
  return {
    search: { value, onChange },
    found: query ? items.filter((item) => textOf(item)?.toLowerCase().includes(query)) : items,
  };
}

const styles = StyleSheet.create({
  list: { flex: 1 },
  head: { gap: spacing.m, paddingTop: spacing.m, paddingBottom: spacing.s },
  headSides: { paddingHorizontal: spacing.edge },
  content: { flexGrow: 1, paddingBottom: spacing.edge },
  // Cards have the same distance from the header as on screens without a list.
  first: { paddingTop: spacing.m },
  top: { gap: spacing.field },
  // The gap between two rows is part of a row. Otherwise, `FlatList` could find no row at the edge
  // of the visible area, and would then render all rows.
  card: { paddingVertical: spacing.xs },
});
