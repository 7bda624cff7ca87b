import { useRef, useState } from 'react';
import { fillPlaceholders } from '@/localization/fillPlaceholders';
import { useTranslate } from '@/localization/i18n';
import type { Translate } from '@/localization/translationKey';
import { ListSheet, type ListSheetProps } from '../sheets/ListSheet';
import { isEnglish } from '../titleCase';
import { isListItem, type ListItem, type ListKey, listItemKey, listItemText } from './listItem';
import { SheetField, type SheetFieldProps } from './SheetField';

interface SelectProps<Item extends ListItem> extends SheetFieldProps, ListSheetProps<Item> {
  /** Title of the sheet; the placeholder when there is none. */
  heading?: string;
  /** Called when the sheet opens, so that the owner can refresh the list. */
  onOpen?: () => void;
}

interface ChoiceProps<Item extends ListItem> extends SelectProps<Item> {
  text: string | undefined;
  isChosen: (item: ListItem) => boolean;
  onPick: (item: ListItem) => void;
  /** For several choices: how many there are, and what takes them back. */
  several?: { count: number; onCancel: () => void };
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
  several,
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
        {...{ options, hideSearch, picture, empty, add }}
        {...{ open, isChosen }}
        multiple={Boolean(several)}
        count={several?.count}
        title={heading || field.placeholder || field.label}
        onClose={() => {
          several?.onCancel();
          close();
        }}
        onDone={close}
        onPick={(item) => {
          onPick(item);
          if (!several) close();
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
  value: ListKey | null | undefined;
  onChange: (key: ListKey, item: ListItem) => void;
}

/** `<SelectField label={t('BREED')} options={breeds} value={breedId} onChange={setBreedId} />` */
export function SelectField<Item extends ListItem>({ value, onChange, ...props }: OneProps<Item>) {
  const chosen = props.options?.find((item) => isListItem(item, value));
  return (
    <ChoiceField
      {...props}
      // A choice that has left the list shows nothing, not an invitation to choose.
      text={value && props.options?.length ? listItemText(chosen ?? {}) : undefined}
      isChosen={(item) => isListItem(item, value)}
      onPick={(item) => onChange(listItemKey(item), item)}
    />
  );
}

interface ManyProps<Item extends ListItem> extends SelectProps<Item> {
  value: readonly ListKey[] | null | undefined;
  /** Gets the whole list after every tap, in the order of choosing, and the old one if the user thinks better of it. */
  onChange: (keys: ListKey[]) => void;
}

/** `<MultiSelectField label={t('GROUP')} options={groups} value={groupIds} onChange={setGroupIds} />` */
export function MultiSelectField<Item extends ListItem>({
  value,
  onChange,
  ...props
}: ManyProps<Item>) {
  const t = useTranslate();
  const keys = value ?? [];
  /** What was chosen when the list was opened. */
  const before = useRef(keys);
  return (
    <ChoiceField
      {...props}
      onOpen={() => {
        before.current = keys;
        props.onOpen?.();
      }}
      several={{
        count: keys.length,
        onCancel: () => before.current !== keys && onChange([...before.current]),
      }}
      text={keys.length ? countText(t, keys.length, props.label) : undefined}
      isChosen={(item) => keys.some((key) => isListItem(item, key))}
      onPick={(item) => {
        const others = keys.filter((key) => !isListItem(item, key));
        onChange(others.length < keys.length ? others : [...keys, listItemKey(item)]);
      }}
    />
  );
}

/** "1 breed selected", "3 breeds selected"; other languages say how many without the noun. */
function countText(t: Translate, count: number, label: string) {
  const noun = label.toLowerCase();
  const counted = `${count} ${noun}${count > 1 && !noun.endsWith('s') ? 's' : ''}`;
  return fillPlaceholders(t('COUNT_CHOSEN'), isEnglish() ? counted : count);
}
