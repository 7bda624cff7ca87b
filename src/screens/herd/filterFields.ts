import type { Field } from '@/components/fields/Fields';
import { toPillOptions } from '@/components/fields/listItem';
import { matchesPattern } from '@/components/fields/validators';
import { OWNERSHIP_OPTION } from '@/constants/selectOptions';
import { animalTypeIds, ownerShipIds, statusIds } from '@/constants/serverIds';
import { useTranslate } from '@/localization/i18n';
import type { TranslationKey } from '@/localization/translationKey';
import type { AnimalFilters } from '@/store/filters';
import { useEarTagColors, useGroups, useList, usePastures } from '@/store/hooks';
import { validInput } from '@/utils/validationPatterns';

type Name = Extract<keyof AnimalFilters, string>;

const days = (name: Name, label: TranslationKey = name as TranslationKey) =>
  ({ name, label, control: 'dateRange' }) as const;

const includes = (chosen: AnimalFilters['STATUS'], id: number) =>
  [chosen ?? []].flat().includes(id);

/** Named by what the herd list needs for itself; nobody sets them here. */
export const internalFilters = ['VISUAL_ID', 'ACTIVITY_TABLE_NAME', 'SELECTED_ANIMALS'];

/** What the herd can be narrowed by, in the order of the sheet. */
export function useFilterFields(): Field<AnimalFilters>[] {
  const t = useTranslate();
  const lists = {
    status: useList('AnimalStatus'),
    type: useList('AnimalType'),
    breedStatus: useList('BreedStatus'),
    sex: useList('AnimalGender'),
    conception: useList('AnimalConceptionType'),
    breed: useList('Breed'),
    pasture: usePastures(),
    group: useGroups(),
    weaning: useList('WeaningStatus'),
    deathCause: useList('DeathCause'),
    vendor: useList('FinanceVendor'),
  };
  const isDead = ({ STATUS }: AnimalFilters) => includes(STATUS, statusIds.Dead);
  const isGone = (filters: AnimalFilters) =>
    isDead(filters) || includes(filters.STATUS, statusIds.Sold);
  return [
    {
      name: 'EAR_TAG_COLOR_ID',
      label: 'TAG_COLOR',
      control: 'color',
      optional: true,
      options: useEarTagColors(),
    },
    { name: 'STATUS', label: 'STATUS', control: 'manyPills', options: toPillOptions(lists.status) },
    { name: 'TYPE', label: 'TYPE', control: 'manyPills', options: toPillOptions(lists.type) },
    {
      name: 'BREEDING_STATUS',
      label: 'BREEDING_STATUS',
      control: 'manyPills',
      options: toPillOptions(lists.breedStatus),
      shown: ({ TYPE }) => includes(TYPE, animalTypeIds.Cow),
    },
    {
      name: 'SEX',
      label: 'SEX',
      control: 'manyPills',
      single: true,
      options: toPillOptions(lists.sex),
      shown: ({ TYPE }) => includes(TYPE, animalTypeIds.Calf),
    },
    {
      name: 'CONCEPTION_TYPE',
      label: 'CONCEPTION',
      control: 'manyPills',
      single: true,
      options: toPillOptions(lists.conception),
    },
    {
      name: 'BREED',
      label: 'BREED',
      placeholder: 'SELECT_BREED',
      control: 'manySelect',
      options: lists.breed,
    },
    {
      name: 'PASTURE',
      label: 'PASTURE',
      placeholder: 'SELECT_PASTURE',
      control: 'manySelect',
      options: lists.pasture,
      shown: (filters) => !isGone(filters),
    },
    {
      name: 'CATTLE_GROUPS',
      label: 'GROUP',
      placeholder: 'SELECT_CATTLE_GROUPS',
      control: 'manySelect',
      options: lists.group,
    },
    days('CREATED_AT', 'FILTER_FORM_CREATED_AT'),
    days('BIRTH_DATE'),
    days('WAENING_DATE', 'WEANING_DATE'),
    days('YEARLING_DATE'),
    {
      name: 'WEANING_STATUS',
      label: 'WEANING_STATUS',
      control: 'pills',
      options: toPillOptions(lists.weaning),
      shown: ({ TYPE }) => TYPE?.length === 1 && includes(TYPE, animalTypeIds.Calf),
    },
    { ...days('DEATH_DATE'), shown: isDead },
    {
      name: 'DEATH_CAUSE',
      label: 'DEATH_CAUSE',
      placeholder: 'SELECT_DEATH_CAUSE',
      control: 'manySelect',
      options: lists.deathCause,
      shown: isDead,
    },
    {
      name: 'OWNERSHIP',
      label: 'OWNERSHIP',
      control: 'pills',
      options: toPillOptions(OWNERSHIP_OPTION(t)),
    },
    {
      name: 'FINANCE_AGENT_ID',
      label: 'SUPPLIER',
      placeholder: 'SELECT_SUPPLIER',
      control: 'manySelect',
      options: lists.vendor,
      shown: ({ OWNERSHIP }) => OWNERSHIP === ownerShipIds.Purchased,
    },
    {
      name: 'OWNERS_NAME',
      label: 'OWNERS_NAME',
      placeholder: 'PLACEHOLDER_OWNER_NAME',
      maxLength: 25,
      checks: [matchesPattern(validInput, 'ONLY_NUMBERS_ALPHANUMERIC_ALLOWED')],
      shown: ({ OWNERSHIP }) => OWNERSHIP === ownerShipIds.Raised,
    },
  ];
}
