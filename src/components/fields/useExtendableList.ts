import type { ListKind } from '@/constants/listKinds';
import { isSameName } from '@/core/forms/options';
import { addNewCommonEnum } from '@/core/lists/actions';
import { useTranslate } from '@/localization/i18n';
import type { Translate, TranslationKey } from '@/localization/translationKey';
import { useList } from '@/store/hooks';
import { useAppDispatch } from '@/store/store';
import type { AddValue } from '../sheets/AddValueForm';
import type { ListItem } from './listItem';

interface Texts extends Pick<AddValue, 'minLength' | 'maxLength' | 'pattern'> {
  /** On the button and over the field: "Add New Breed" */
  add: TranslationKey;
  name: TranslationKey;
  placeholder?: TranslationKey;
  /** Said when the ranch has one of that name; without it, a name may stand there twice. */
  taken?: TranslationKey;
  /** Said where the list is still empty; without it, an empty list opens on the field. */
  none?: { message: TranslationKey; description?: TranslationKey };
}

/** A list with a way to add to it, for the `add` of a field. `save` gives the new entry; `known` are all whose names are taken. */
export function optionsWithAdd<Item extends ListItem>(
  options: readonly Item[],
  { add, name, placeholder, taken, none, ...rules }: Texts,
  save: (name: string, idempotencyKey: string) => Promise<ListItem | undefined>,
  t: Translate,
  known: readonly ListItem[] = options,
) {
  return {
    options,
    add: {
      ...rules,
      label: t(add),
      inputLabel: t(name),
      placeholder: placeholder && t(placeholder),
      empty: none && {
        message: t(none.message),
        description: none.description && t(none.description),
      },
      async onAdd(typed, idempotencyKey) {
        if (taken && known.some((value) => isSameName(value.name, typed)))
          throw new Error(t(taken));
        return save(typed, idempotencyKey);
      },
    } satisfies AddValue,
  };
}

/**
 * A list of the ranch's own that users add to where they choose from it. What is added stands on the
 * phone at once and is chosen; the next sync sends it.
 *
 * `{ name: 'PURPOSE', control: 'select', …, ...useEditableList('ActivityPurpose', texts) }`
 */
export function useExtendableList(kind: ListKind, texts: Texts, known?: readonly ListItem[]) {
  const t = useTranslate();
  const dispatch = useAppDispatch();
  const save = async (name: string) => (await dispatch(addNewCommonEnum(kind, name))).added;
  return optionsWithAdd(useList(kind), texts, save, t, known);
}
