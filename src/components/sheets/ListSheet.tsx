import { memo, type ReactNode, useDeferredValue, useState } from 'react';
import { FlatList, StyleSheet, useWindowDimensions } from 'react-native';
import { useTranslate } from '@/localization/i18n';
import { Button, ButtonRow } from '../Button';
import { EmptyState } from '../EmptyState';
import { type ListItem, listItemKey, listItemText } from '../fields/listItem';
import { SearchField } from '../fields/SearchField';
import { Row } from '../records/Row';
import { size, space } from '../theme';
import { type AddValue, AddValueForm } from './AddValueForm';
import { BottomSheet, type SheetProps } from './BottomSheet';
import { useOnOpen } from './useOnOpen';

export interface ListSheetProps<Item extends ListItem> {
  options: readonly Item[] | undefined;
  /** Hides the search, for a list that has nothing to search. */
  hideSearch?: boolean;
  picture?: (item: Item) => ReactNode;
  /** Said when the list itself is empty; a search without result has its own words. */
  empty?: { message: string; description?: string };
  /** Lets the user add a value that is missing. */
  add?: AddValue;
}

interface Props<Item extends ListItem> extends ListSheetProps<Item>, SheetProps {
  title: string;
  isChosen: (item: Item) => boolean;
  multiple?: boolean;
  /** How many are chosen, of a list of which several can be. */
  count?: number;
  /** "OK" of such a list; every other way out is `onClose`. */
  onDone?: () => void;
  onPick: (item: Item) => void;
  onAdded?: (item: ListItem | undefined) => void;
}

/** The one list to choose from: searched, one or many, with or without a way to add a value. */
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
  const [search, setSearch] = useState('');
  // Typing never waits for a long list.
  const wanted = useDeferredValue(search).trim().toLowerCase();
  const [adding, setAdding] = useState(false);
  const [typed, setTyped] = useState(false);
  const [picked, setPicked] = useState(false);
  useOnOpen(open, () => {
    // A list that only offers one choice shows the last search again until something is picked.
    if (picked || multiple || add) setSearch('');
    setPicked(false);
    setTyped(false);
    setAdding(Boolean(add && !add.empty && options.length === 0));
  });

  const pick = (item: Item) => {
    setPicked(true);
    onPick(item);
  };
  const testID = add ? 'pasture_bottom_sheet_modal' : 'general_bottom_sheet_modal';

  if (add && adding) {
    return (
      <BottomSheet open={open} onClose={onClose} title={add.label} unsaved={typed} testID={testID}>
        <AddValueForm
          add={add}
          onCancel={() => onClose('button')}
          onTyped={setTyped}
          onAdded={(item) => onAdded?.(item)}
        />
      </BottomSheet>
    );
  }

  const found = wanted
    ? options.filter((item) => listItemText(item).toLowerCase().includes(wanted))
    : options;
  const nothing = options.length === 0 ? (empty ?? add?.empty) : undefined;
  const searched = !hideSearch && options.length > 0;
  const rows =
    HEAD +
    (searched ? size.search : 0) +
    (multiple || add ? FOOT : 0) +
    Math.max(options.length, 4) * size.row;

  return (
    <BottomSheet
      open={open}
      onClose={onClose}
      title={title}
      height={Math.min(rows, Math.max(400, window.height * 0.7))}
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
      {searched && <SearchField value={search} onChange={setSearch} />}
      <FlatList
        style={styles.list}
        contentContainerStyle={styles.content}
        data={found}
        keyExtractor={(item) => String(listItemKey(item))}
        keyboardShouldPersistTaps="handled"
        bounces={false}
        role={multiple ? 'group' : 'radiogroup'}
        aria-label={title}
        windowSize={5}
        renderItem={({ item }) => (
          <Option
            item={item}
            picture={picture}
            chosen={isChosen(item)}
            multiple={multiple}
            onPick={pick}
          />
        )}
        ListEmptyComponent={
          <EmptyState
            illustration={options.length > 0 ? 'search' : 'list'}
            message={nothing?.message || t('EMPTY_RECORD_MESSAGE')}
            description={nothing?.description}
          />
        }
      />
    </BottomSheet>
  );
}

interface RowProps<Item extends ListItem>
  extends Pick<Props<Item>, 'picture' | 'multiple' | 'onPick'> {
  item: Item;
  chosen: boolean;
}

/** A row that stays while the list around it is searched is not drawn again. */
const Option = memo(function Option<Item extends ListItem>({
  item,
  picture,
  onPick,
  ...row
}: RowProps<Item>) {
  const title = listItemText(item);
  return (
    <Row
      {...row}
      aria-label={title}
      title={title}
      picture={picture?.(item)}
      onPress={() => onPick(item)}
    />
  );
}) as <Item extends ListItem>(props: RowProps<Item>) => ReactNode;

/** Drag bar and title; the button at the foot. */
const HEAD = 132;
const FOOT = 80;

const styles = StyleSheet.create({
  list: { flex: 1, marginTop: space.s, marginHorizontal: -space.edge },
  content: { flexGrow: 1, paddingHorizontal: space.edge },
});
