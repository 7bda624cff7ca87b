import { memo, type ReactNode, useDeferredValue, useState } from 'react';
import { FlatList, StyleSheet, useWindowDimensions, View } from 'react-native';
import { useTranslate } from '@/localization/i18n';
import { useIsPhoneHeldSideways } from '@/platform/heldSideways';
import { Button, ButtonRow } from '../Button';
import { EmptyState } from '../EmptyState';
import { getItemIdForForm, type ListItem, listItemText } from '../fields/listItemIdsAndNames';
import { SearchField } from '../fields/SearchField';
import { useScrollToTop } from '../lists/useScrollToTop';
import { RecordListRow } from '../records/RecordListRow';
import { size, spacing } from '../theme';
import { useHasLargeText } from '../userTextSize';
import { AddListValueForm, type AddValueOptions } from './AddListValueForm';
import { BottomSheet, type SheetProps } from './BottomSheet';
import { useOnSheetOpen } from './useOnSheetOpen';

export interface ListSheetProps<Item extends ListItem> {
  options: readonly Item[] | undefined;
  /** Hides the search field, for short lists. */
  hideSearch?: boolean;
  picture?: (item: Item) => ReactNode;
  /** The text that an empty list shows. A search without results has another text. */
  empty?: { message: string; description?: string };
  /** Lets users add a value to the list. */
  add?: AddValueOptions;
}

interface Props<Item extends ListItem> extends ListSheetProps<Item>, SheetProps {
  title: string;
  isChosen: (item: Item) => boolean;
  multiple?: boolean;
  /** Number of selected options, for a list in which several can be selected. */
  count?: number;
  /**
   * Called when the sheet closes and the selection stays: by the OK button of a list in which several
   * options can be selected, and when the user closes the form for adding a value.
   */
  onDone?: () => void;
  onPick: (item: Item) => void;
  onAdded?: (item: ListItem | undefined) => void;
}

/**
 * A sheet with a list of options. Users can search, select one or several options, and add a value.
 */
export function ListSheet<Item extends ListItem>({
  open,
  onClose,
  title,
  options = [],
  hideSearch = false,
  picture,
  empty,
  add,
  isChosen,
  multiple = false,
  count = 0,
  onDone = () => onClose('button'),
  onPick,
  onAdded,
}: Props<Item>) {
  const t = useTranslate();
  const window = useWindowDimensions();
  const largeText = useHasLargeText();
  // On a phone that is held sideways, the search field scrolls with the list, so that more options are
  // visible.
  const searchScrolls = useIsPhoneHeldSideways();
  const [search, setSearch] = useState('');
  // The typed text is shown before the list is filtered, so that typing stays fast in a long list.
  const query = useDeferredValue(search).trim().toLowerCase();
  const list = useScrollToTop<Item>(query);
  const [adding, setAdding] = useState(false);
  const [hasInput, setHasInput] = useState(false);
  const [picked, setPicked] = useState(false);
  useOnSheetOpen(open, () => {
    // If the user closes the list without selecting an option, the search text is still there when
    // the list opens again. Lists in which users can select several options or add values always
    // open without a search text.
    if (picked || multiple || add) setSearch('');
    setPicked(false);
    setHasInput(false);
    setAdding(Boolean(add && !add.empty && options.length === 0));
  });

  const pick = (item: Item) => {
    setPicked(true);
    onPick(item);
  };
  const testID = add ? 'pasture_bottom_sheet_modal' : 'general_bottom_sheet_modal';

  if (add && adding) {
    return (
      <BottomSheet
        open={open}
        onClose={onDone}
        title={add.label}
        unsaved={hasInput}
        testID={testID}
      >
        <AddListValueForm
          add={add}
          onCancel={onDone}
          onTyped={setHasInput}
          onAdded={(item) => onAdded?.(item)}
        />
      </BottomSheet>
    );
  }

  const found = query
    ? options.filter((item) => listItemText(item).toLowerCase().includes(query))
    : options;
  const emptyText = options.length === 0 ? (empty ?? add?.empty) : undefined;
  const hasSearch = !hideSearch && options.length > 0;
  const searchField = hasSearch && <SearchField value={search} onChange={setSearch} />;
  const contentHeight =
    HEADER_HEIGHT +
    (hasSearch ? size.search : 0) +
    (multiple || add ? FOOTER_HEIGHT : 0) +
    Math.max(options.length, 4) * size.row;
  // With large text, the title and the buttons would leave no space for the options.
  const height =
    (largeText ? 1.5 : 1) * Math.min(contentHeight, Math.max(400, window.height * 0.7));
  const role = multiple ? 'group' : 'radiogroup';
  const isShortList = hideSearch && options.length > 0;
  const renderOption = (item: Item) => (
    <Option
      key={getItemIdForForm(item)}
      item={item}
      picture={picture}
      chosen={isChosen(item)}
      multiple={multiple}
      onPick={pick}
    />
  );

  return (
    <BottomSheet
      open={open}
      onClose={onClose}
      title={title}
      height={isShortList ? undefined : height}
      testID={testID}
      footer={
        add || multiple ? (
          <ButtonRow keepLastWidth>
            {add && (
              <Button
                look="outline"
                icon="plus"
                label={add.label}
                onPress={() => setAdding(true)}
              />
            )}
            {multiple && (
              <Button label={count > 0 ? `${t('OK')} (${count})` : t('OK')} onPress={onDone} />
            )}
          </ButtonRow>
        ) : undefined
      }
    >
      {isShortList ? (
        <View role={role} aria-label={title}>
          {options.map(renderOption)}
        </View>
      ) : (
        <>
          {!searchScrolls && searchField}
          <FlatList
            ref={list}
            style={styles.list}
            contentContainerStyle={styles.content}
            ListHeaderComponent={searchScrolls && searchField ? searchField : undefined}
            data={found}
            keyExtractor={(item) => String(getItemIdForForm(item))}
            keyboardShouldPersistTaps="handled"
            bounces={false}
            role={role}
            aria-label={title}
            windowSize={5}
            renderItem={({ item }) => renderOption(item)}
            ListEmptyComponent={
              <EmptyState
                illustration={options.length > 0 ? 'search' : 'list'}
                message={emptyText?.message || t('EMPTY_RECORD_MESSAGE')}
                description={emptyText?.description}
              />
            }
          />
        </>
      )}
    </BottomSheet>
  );
}

interface RowProps<Item extends ListItem>
  extends Pick<Props<Item>, 'picture' | 'multiple' | 'onPick'> {
  item: Item;
  chosen: boolean;
}

/** Renders an option again only if its own properties change, not at every letter of a search. */
const Option = memo(function Option<Item extends ListItem>({
  item,
  picture,
  onPick,
  ...row
}: RowProps<Item>) {
  const title = listItemText(item);
  return (
    <RecordListRow
      {...row}
      aria-label={title}
      title={title}
      picture={picture?.(item)}
      onPress={() => onPick(item)}
    />
  );
}) as <Item extends ListItem>(props: RowProps<Item>) => ReactNode;

/** Height of a sheet's drag bar and title, and of the buttons at its bottom. */
const HEADER_HEIGHT = 132;
const FOOTER_HEIGHT = 80;

const styles = StyleSheet.create({
  list: { flex: 1, marginTop: spacing.s, marginHorizontal: -spacing.edge },
  content: { flexGrow: 1, paddingHorizontal: spacing.edge },
});
