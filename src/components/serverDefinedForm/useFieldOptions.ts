import type { ListKind } from '@/constants/choiceLists';
import { addFormOption } from '@/core/forms/addOptionToForm';
import { useTranslate } from '@/localization/i18n';
import { useChoiceListWithDeleted } from '@/store/ranchDataHooks';
import { useAppDispatch } from '@/store/store';
import { allowSpecialCharacterRegex } from '@/utils/inputPatterns';
import { isSameName, sortValuesByName } from '@/utils/texts';
import {
  getItemIdForForm,
  isItemWithId,
  type ListItem,
  type ListItemKey,
} from '../fields/listItemIdsAndNames';
import type { AddValueOptions } from '../sheets/AddListValueForm';
import { getFieldTooltip, getLabelsForAddingValue } from './fieldErrorAndHelpTexts';
import type { FormQuestion } from './parseFormDefinition';
import type { ActivityFormState } from './useActivityForm';

type NamedItem = ListItem & { name: string };

interface Params {
  question: FormQuestion;
  form: ActivityFormState;
  onChange: (value: unknown) => void;
}

/** Returns the options of a list field, and the functions that select a value and add a new one. */
export function useFieldOptions({ question, form, onChange }: Params) {
  const { dataKey, entityType, valueSource, selectionValues, input } = question;
  const t = useTranslate();
  const dispatch = useAppDispatch();
  const allValues = useChoiceListWithDeleted(entityType as ListKind);
  const ranchValues = valueSource === 'ranch' ? allValues : [];
  const multiple = input === 'selectMany';
  const formOptions: readonly NamedItem[] = selectionValues.filter(
    ({ id }) => !ranchValues.some((value) => value.isDelete && isItemWithId(value, id)),
  );
  const options: readonly NamedItem[] = ranchValues.length ? ranchValues : formOptions;
  const texts = getLabelsForAddingValue(t, question);
  const storesNames = valueSource ? valueSource === 'form' : !multiple;

  const select = (chosen: ListItemKey | ListItemKey[]) => {
    if (storesNames) form.keysWithNames.current.add(dataKey);
    else form.keysWithNames.current.delete(dataKey);
    onChange(chosen);
  };

  const add: AddValueOptions = {
    ...texts,
    pattern: allowSpecialCharacterRegex,
    empty: multiple ? { message: t('EMPTY_RECORD_MESSAGE') } : undefined,
    async onAdd(name) {
      const isTaken = [...options, ...formOptions].some(
        (value) => !value.isDelete && isSameName(value.name, name),
      );
      if (isTaken) {
        const duplicateText = t('DUPLICATE_ENUM_RECORD');
        throw new Error(multiple ? duplicateText : `${texts.inputLabel} ${duplicateText}`);
      }
      const key = getItemIdForForm(await dispatch(addFormOption(form.definition, question, name)));
      if (multiple) select([...((form.getValues(dataKey) as ListItemKey[] | null) ?? []), key]);
      else {
        select(key);
        form.keysWithNames.current.add(dataKey);
      }
      return undefined;
    },
  };

  return {
    options: valueSource && multiple ? sortValuesByName(options) : options,
    add: valueSource && add,
    info: multiple ? undefined : getFieldTooltip(t, question),
    onChange: select,
  };
}
