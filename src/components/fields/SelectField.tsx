import { useRef, useState } from 'react';
import { fillPlaceholders } from '@/localization/fillPlaceholders';
import { useTranslate } from '@/localization/i18n';
import type { Translate } from '@/localization/translationKey';
import { isAppInEnglish } from '../capitalization';
import { ListSheet, type ListSheetProps } from '../sheets/ListSheet';
import {
  getItemIdForForm,
  isItemWithId,
  type ListItem,
  type ListItemKey,
  listItemText,
} from './listItemIdsAndNames';
import { SheetField, type SheetFieldProps } from './SheetField';

interface SelectProps<Item extends ListItem> extends SheetFieldProps, ListSheetProps<Item> {
  /** Title of the sheet that lists the options. The default is the placeholder of the field. */
  heading?: string;
  /** Called when the sheet opens, for example to refresh the list. */
  onOpen?: () => void;
}

interface ChoiceProps<Item extends ListItem> extends SelectProps<Item> {
  text: string | undefined;
  isChosen: (item: ListItem) => boolean;
  onPick: (item: ListItem) => void;
  /**
   * Only for fields in which users can select several options: the number of selected options, and
   * functions that accept the selection or restore the previous one.
   */
  multiple?: { count: number; onDone: () => void; onCancel: () => void };
  onClear?: () => void;
}

function ChoiceField<Item extends ListItem>({
  options,
  heading,
  hideSearch,
  picture,
  empty,
  add,
  onOpen,
  text,
  isChosen,
  onPick,
  multiple,
  ...field
}: ChoiceProps<Item>) {
  const [open, setOpen] = useState(false);
  const close = () => setOpen(false);
  return (
    <>
      <SheetField
        {...field}
        text={text}
        icon="down"
        open={open}
        onPress={() => {
          setOpen(true);
          onOpen?.();
        }}
      />
      <ListSheet
        options={options?.filter((item) => !item.isDelete || isChosen(item))}
        {...{ hideSearch, picture, empty, add }}
        {...{ open, isChosen }}
        multiple={Boolean(multiple)}
        count={multiple?.count}
        title={heading || field.placeholder || field.label}
        onClose={() => {
          multiple?.onCancel();
          close();
        }}
        onDone={() => {
          multiple?.onDone();
          close();
        }}
        onPick={(item) => {
          onPick(item);
          if (!multiple) close();
        }}
        onAdded={(item) => {
          if (item) onPick(item);
          close();
        }}
      />
    </>
  );
}

interface OneProps<Item extends ListItem> extends SelectProps<Item> {
  value: ListItemKey | null | undefined;
  onChange: (key: ListItemKey, item: ListItem) => void;
}

/**
 * A field that opens a list to select one option.
 * `<SelectField label={t('BREED')} options={breeds} value={breedId} onChange={setBreedId} />`
 */
export function SelectField<Item extends ListItem>({ value, onChange, ...props }: OneProps<Item>) {
  const chosen = props.options?.find((item) => isItemWithId(item, value));
  return (
    <ChoiceField
      {...props}
      // If the list no longer contains the selected value, the field shows neither a name nor its
      // placeholder.
      text={value && props.options?.length ? listItemText(chosen ?? {}) : undefined}
      isChosen={(item) => isItemWithId(item, value)}
      onPick={(item) => onChange(getItemIdForForm(item), item)}
    />
  );
}

interface ManyProps<Item extends ListItem> extends SelectProps<Item> {
  value: readonly ListItemKey[] | null | undefined;
  /**
   * Called after every tap with all selected keys, in the order of selection. If the user cancels,
   * called with the previous keys.
   */
  onChange: (keys: ListItemKey[]) => void;
  /** True if a button beside the selection clears it. */
  clearable?: boolean;
}

/**
 * A field that opens a list to select several options.
 * `<MultiSelectField label={t('GROUP')} options={groups} value={groupIds} onChange={setGroupIds} />`
 */
export function MultiSelectField<Item extends ListItem>({
  value,
  onChange,
  clearable = false,
  ...props
}: ManyProps<Item>) {
  const t = useTranslate();
  const keys = value ?? [];
  /**
   * The selected keys that the list still contains. Other options were deleted after they had been
   * selected, so users can't see or deselect them. They are removed when the user changes the
   * selection or presses OK.
   */
  const listedKeys = keys.filter((key) => props.options?.some((item) => isItemWithId(item, key)));
  /**
   * The keys that were selected when the sheet was opened. They are restored if the user cancels.
   */
  const previousKeys = useRef(keys);
  return (
    <ChoiceField
      {...props}
      onOpen={() => {
        previousKeys.current = keys;
        props.onOpen?.();
      }}
      multiple={{
        count: listedKeys.length,
        onDone: () => listedKeys.length < keys.length && onChange(listedKeys),
        onCancel: () => previousKeys.current !== keys && onChange([...previousKeys.current]),
      }}
      text={keys.length ? countText(t, keys.length, props.label) : undefined}
      onClear={clearable ? () => onChange([]) : undefined}
      isChosen={(item) => keys.some((key) => isItemWithId(item, key))}
      onPick={(item) => {
        const otherKeys = listedKeys.filter((key) => !isItemWithId(item, key));
        onChange(
          otherKeys.length < listedKeys.length
            ? otherKeys
            : [...listedKeys, getItemIdForForm(item)],
        );
      }}
    />
  );
}

/**
 * Returns "1 breed selected" or "3 breeds selected". Other languages than English show only the
 * number, without "breed".
 */
function countText(t: Translate, count: number, label: string) {
  const noun = label.toLowerCase();
  const countedNoun = `${count} ${noun}${count > 1 && !noun.endsWith('s') ? 's' : ''}`;
  return fillPlaceholders(t('COUNT_CHOSEN'), isAppInEnglish() ? countedNoun : count);
}
