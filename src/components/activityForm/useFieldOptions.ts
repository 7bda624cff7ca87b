import type { ListKind } from '@/constants/listKinds';
import { addOption } from '@/core/forms/actions';
import { isSameName } from '@/core/forms/options';
import { useTranslate } from '@/localization/i18n';
import { useListWithDeleted } from '@/store/hooks';
import { useAppDispatch } from '@/store/store';
import { sortValuesByName } from '@/utils/texts';
import { allowSpecialCharacterRegex } from '@/utils/validationPatterns';
import { isListItem, type ListItem, type ListKey, listItemKey } from '../fields/listItem';
import type { AddValue } from '../sheets/AddValueForm';
import { addValueTexts, explanationText } from './fieldTexts';
import type { Question } from './parseFormDefinition';
import type { ActivityFormState } from './useActivityForm';

interface Asked {
  question: Question;
  form: ActivityFormState;
  onChange: (value: unknown) => void;
}

/** What a list offers, and what happens when users pick from it and, if they may, add to it. */
export function useFieldOptions({ question, form, onChange }: Asked) {
  const { dataKey, entityType, valueSource: grows, selectionValues, input } = question;
  const t = useTranslate();
  const dispatch = useAppDispatch();
  const wholeList = useListWithDeleted(entityType as ListKind);
  const ranchList = grows === 'ranch' ? wholeList : [];
  const many = input === 'selectMany';
  const own = selectionValues.filter(
    ({ id }) => !ranchList.some((value) => value.isDelete && isListItem(value, id)),
  );
  const offered: (ListItem & { name: string })[] = ranchList.length
    ? ranchList.filter(({ isDelete }) => !isDelete)
    : own;
  const texts = addValueTexts(t, question);
  const isNamed = grows ? grows === 'form' : !many;

  const pick = (chosen: ListKey | ListKey[]) => {
    if (isNamed) form.named.current.add(dataKey);
    else form.named.current.delete(dataKey);
    onChange(chosen);
  };

  const add: AddValue = {
    ...texts,
    pattern: allowSpecialCharacterRegex,
    empty: many ? { message: t('EMPTY_RECORD_MESSAGE') } : undefined,
    async onAdd(name) {
      if ([...offered, ...own].some((value) => isSameName(value.name, name))) {
        const taken = t('DUPLICATE_ENUM_RECORD');
        throw new Error(many ? taken : `${texts.inputLabel} ${taken}`);
      }
      const key = listItemKey(await dispatch(addOption(form.definition, question, name)));
      if (many) pick([...((form.getValues(dataKey) as ListKey[] | null) ?? []), key]);
      else {
        pick(key);
        form.named.current.add(dataKey);
      }
      return undefined;
    },
  };

  return {
    options: grows && many ? sortValuesByName(offered) : offered,
    add: grows && add,
    info: many ? undefined : explanationText(t, question),
    onChange: pick,
  };
}
