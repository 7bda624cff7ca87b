import type { ListKind } from '@/constants/choiceLists';
import { addNewCommonEnum } from '@/core/lists/editChoiceLists';
import { useTranslate } from '@/localization/i18n';
import type { Translate, TranslationKey } from '@/localization/translationKey';
import { useChoiceListWithDeleted } from '@/store/ranchDataHooks';
import { useAppDispatch } from '@/store/store';
import { isSameName } from '@/utils/texts';
import type { AddValueOptions } from '../sheets/AddListValueForm';
import type { ListItem } from './listItemIdsAndNames';

interface Texts extends Pick<AddValueOptions, 'minLength' | 'maxLength' | 'pattern'> {
  /** Label of the button that adds a value: "Add New Breed" */
  add: TranslationKey;
  name: TranslationKey;
  placeholder?: TranslationKey;
  /**
   * The error message if the list already has a value with the typed name. Without this text, users
   * can add duplicate names.
   */
  taken?: TranslationKey;
  /**
   * The text that an empty list shows. Without this text, an empty list opens the form that adds a
   * value.
   */
  none?: { message: TranslationKey; description?: TranslationKey };
}

/**
 * Returns the properties `options` and `add` of a select field whose users can add values. `save`
 * stores a value and returns it.
 */
export function createSelectPropsWithAddButton<Item extends ListItem>(
  options: readonly Item[],
  { add, name, placeholder, taken, none, ...rules }: Texts,
  save: (name: string, idempotencyKey: string) => Promise<ListItem | undefined>,
  t: Translate,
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
      async onAdd(typedName, { wasSent, getIdempotencyKey }) {
        const isTaken = options.some(
          (value) => !value.isDelete && isSameName(value.name, typedName),
        );
        if (taken && isTaken && !wasSent(typedName)) throw new Error(t(taken));
        return save(typedName, getIdempotencyKey(typedName));
      },
    } satisfies AddValueOptions,
  };
}

/**
 * Returns the properties of a select field for one of the ranch's lists, to which users can add
 * values. A new value is stored in the local database and selected at once. The next sync sends the
 * value to the server.
 *
 * `{ name: 'PURPOSE', control: 'select', ...useSelectPropsWithAddButton('ActivityPurpose', texts)
 * }`
 */
export function useSelectPropsWithAddButton(kind: ListKind, texts: Texts) {
  const t = useTranslate();
  const dispatch = useAppDispatch();
  const save = async (name: string) => (await dispatch(addNewCommonEnum(kind, name))).added;
  return createSelectPropsWithAddButton(useChoiceListWithDeleted(kind), texts, save, t);
}
