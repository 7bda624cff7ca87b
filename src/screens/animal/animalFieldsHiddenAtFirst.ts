import { toPillOptions } from '@/components/fields/listItemIdsAndNames';
import { createSelectPropsWithAddButton } from '@/components/fields/useSelectPropsWithAddButton';
import { matchesPattern } from '@/components/fields/validators';
import { useLocalData } from '@/components/hooks/useLocalData';
import { OWNERSHIP_OPTION, ownerShipIds } from '@/constants/animals';
import type { AnimalFormValues } from '@/core/animals/convertAnimalFormToRequest';
import { getPossibleParents } from '@/core/animals/findAnimals';
import { addDeathCause } from '@/core/lists/editChoiceLists';
import { useTranslate } from '@/localization/i18n';
import type { TranslationKey } from '@/localization/translationKey';
import { useChoiceList, useChoiceListWithDeleted, useUnits } from '@/store/ranchDataHooks';
import { useAppDispatch } from '@/store/store';
import {
  allowSpecialCharacterRegex,
  validInput,
  weightFieldValidation,
} from '@/utils/inputPatterns';
import {
  type AnimalField,
  type AnimalFormContext,
  isDeadOrReference,
  validateOnlyIfChanged,
} from './animalFields';

const isAmount = matchesPattern(weightFieldValidation, 'NO_LEADING_ZEROES');

/**
 * Returns the properties of a select field for the father or mother of an animal. The list is read
 * again whenever it opens, because the user may have added a parent with the same form.
 */
function useParentSelectProps(parent: 'sire' | 'dam', id: string, chosen: unknown) {
  const t = useTranslate();
  const { data = [], retry } = useLocalData(() =>
    getPossibleParents(parent, { id, chosen: Number(chosen) }),
  );
  const options = data.map(({ visualId, eid, ...animal }) => ({
    ...animal,
    name: `${visualId} - ${eid || t('NA')}`,
  }));
  return { options, hideSearch: options.length === 0, onOpen: retry };
}

/**
 * Returns the fields that are hidden at first in the form of an animal: birth, parents, weights,
 * ownership and notes.
 */
export function useFieldsHiddenAtFirst({
  mode,
  start,
  breedingValues = {},
  id,
}: AnimalFormContext): AnimalField[] {
  const t = useTranslate();
  const dispatch = useAppDispatch();
  const units = useUnits();
  const lists = {
    conception: toPillOptions(useChoiceList('AnimalConceptionType')),
    sire: useParentSelectProps('sire', id, start.SIRE_ID),
    dam: useParentSelectProps('dam', id, start.DAM_ID),
    vendor: useChoiceListWithDeleted('FinanceVendor'),
  };
  const isCalf = () => mode === 'calf';
  const notForCalves = { shown: () => !isCalf(), locked: () => mode === 'edit' };
  const forPurchased = {
    shown: ({ OWNERSHIP }: AnimalFormValues) => OWNERSHIP === ownerShipIds.Purchased,
  };
  const weightField = (text: TranslationKey, button: TranslationKey) =>
    ({
      control: 'amount',
      maxLength: 15,
      unit: units.WeightUnit,
      checks: [isAmount],
      info: { text: t(text), button: t(button) },
    }) as const;

  return [
    { name: 'BIRTH_DATE', label: 'BIRTH_DATE', control: 'date' },
    {
      name: 'BIRTH_WEIGHT',
      label: 'BIRTH_WEIGHT',
      placeholder: 'BIRTH_WEIGHT_PLACEHOLDER',
      ...weightField('BIRTH_WEIGHT_TOOLTIP', 'BIRTH_WEIGHT_TOOLTIP_BUTTON'),
    },
    {
      name: 'CONCEPTION_TYPE',
      label: 'CONCEPTION',
      control: 'pills',
      options: lists.conception,
      locked: () => 'CONCEPTION_TYPE' in breedingValues,
    },
    {
      name: 'SIRE_ID',
      label: 'SIRE',
      placeholder: 'SELECT_SIRE',
      control: 'select',
      ...lists.sire,
      empty: { message: t('NO_SIRE_FOUND'), description: t('NO_SIRE_FOUND_DESCRIPTION') },
      locked: () => 'SIRE_ID' in breedingValues,
    },
    {
      name: 'DAM_ID',
      label: 'DAM',
      placeholder: 'SELECT_DAM',
      control: 'select',
      ...lists.dam,
      empty: { message: t('NO_DAM_FOUND'), description: t('NO_DAM_FOUND_DESCRIPTION') },
      locked: isCalf,
    },
    { name: 'WAENING_DATE', label: 'WEANING_DATE', control: 'date', ...notForCalves },
    {
      name: 'WAENING_WEIGHT',
      label: 'WEANING_WEIGHT',
      placeholder: 'WEANING_WEIGHT_PLACEHOLDER',
      ...weightField('WEANING_WEIGHT_TOOLTIP', 'WEANING_WEIGHT_TOOLTIP_BUTTON'),
      ...notForCalves,
    },
    { name: 'YEARLING_DATE', label: 'YEARLING_DATE', control: 'date', ...notForCalves },
    {
      name: 'YEARLING_WEIGHT',
      label: 'YEARLING_WEIGHT',
      placeholder: 'YEARLING_WEIGHT_PLACEHOLDER',
      ...weightField('YEARLING_WEIGHT_TOOLTIP', 'YEARLING_WEIGHT_TOOLTIP_BUTTON'),
      ...notForCalves,
    },
    {
      name: 'OWNERSHIP',
      label: 'OWNERSHIP',
      control: 'pills',
      options: OWNERSHIP_OPTION(t),
      alsoChecks: 'PURCHASE_PRICE',
      locked: isCalf,
    },
    {
      name: 'OWNERS_NAME',
      label: 'OWNERS_NAME',
      placeholder: 'PLACEHOLDER_OWNER_NAME',
      maxLength: 25,
      checks: [
        validateOnlyIfChanged(
          start.OWNERS_NAME,
          matchesPattern(validInput, 'ONLY_NUMBERS_ALPHANUMERIC_ALLOWED'),
        ),
      ],
      shown: ({ OWNERSHIP }) => OWNERSHIP === ownerShipIds.Raised,
      locked: isCalf,
    },
    { name: 'PURCHASE_DATE', label: 'PURCHASE_DATE', control: 'date', ...forPurchased },
    {
      name: 'PURCHASE_PRICE',
      label: 'PURCHASE_PRICE',
      placeholder: 'PLACEHOLDER_PURCHASE_PRICE',
      control: 'amount',
      maxLength: 13,
      unit: units.CurrencyUnit,
      checks: [isAmount],
      ...forPurchased,
    },
    {
      name: 'PURCHASE_WEIGHT',
      label: 'PURCHASE_WEIGHT',
      placeholder: 'PLACEHOLDER_PURCHASE_WEIGHT',
      control: 'amount',
      maxLength: 13,
      unit: units.WeightUnit,
      checks: [matchesPattern(weightFieldValidation, 'WEIGHT_SHOULD_BE_GREATER_THAN_ZERO')],
      ...forPurchased,
    },
    {
      name: 'FINANCE_AGENT_ID',
      label: 'SUPPLIER',
      placeholder: 'SELECT_SUPPLIER',
      control: 'select',
      shown: (form) => forPurchased.shown(form) && !isDeadOrReference(form),
      ...createSelectPropsWithAddButton(
        lists.vendor,
        {
          add: 'ADD_NEW_SUPPLIER',
          name: 'SUPPLIER_NAME',
          placeholder: 'SUPPLIER_PLACEHOLDER',
          taken: 'SUPPLIER_ALREADY_EXISTS',
          none: { message: 'NO_SUPPLIER_YET', description: 'NO_SUPPLIER_SUBTITILE' },
          maxLength: 50,
          pattern: allowSpecialCharacterRegex,
        },
        async (name) => (await dispatch(addDeathCause('FinanceVendor', name))).added,
        t,
      ),
    },
    { name: 'NOTES', label: 'NOTES', placeholder: 'NOTES_PLACEHOLDER', control: 'notes' },
  ];
}
