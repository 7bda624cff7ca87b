import type { FieldDefinition } from '@/components/fields/FormFields';
import { toPillOptions } from '@/components/fields/listItemIdsAndNames';
import { matchesPattern } from '@/components/fields/validators';
import { animalTypeIds, OWNERSHIP_OPTION, ownerShipIds, statusIds } from '@/constants/animals';
import { useTranslate } from '@/localization/i18n';
import type { TranslationKey } from '@/localization/translationKey';
import type { AnimalFilters } from '@/store/defaultListFilters';
import {
  useCattleGroups,
  useChoiceList,
  useEarTagColors,
  usePastures,
} from '@/store/ranchDataHooks';
import { validInput } from '@/utils/inputPatterns';

type Name = Extract<keyof AnimalFilters, string>;

const dateRange = (name: Name, label: TranslationKey = name as TranslationKey) =>
  ({ name, label, control: 'dateRange' }) as const;

const includes = (chosen: AnimalFilters['STATUS'], id: number) =>
  [chosen ?? []].flat().includes(id);

/**
 * Filters of the herd list that the app sets, not the user. They have no field in the filter sheet.
 */
export const hiddenFilterNames = ['VISUAL_ID', 'ACTIVITY_TABLE_NAME', 'SELECTED_ANIMALS'];

/** Returns the form fields for filtering a list of animals. */
export function useAnimalFilterFields(): FieldDefinition<AnimalFilters>[] {
  const t = useTranslate();
  const lists = {
    status: useChoiceList('AnimalStatus'),
    type: useChoiceList('AnimalType'),
    breedStatus: useChoiceList('BreedStatus'),
    sex: useChoiceList('AnimalGender'),
    conception: useChoiceList('AnimalConceptionType'),
    breed: useChoiceList('Breed'),
    pasture: usePastures(),
    group: useCattleGroups(),
    weaning: useChoiceList('WeaningStatus'),
    deathCause: useChoiceList('DeathCause'),
    vendor: useChoiceList('FinanceVendor'),
  };
  const isDead = ({ STATUS }: AnimalFilters) => includes(STATUS, statusIds.Dead);
  const isDeadOrSold = (filters: AnimalFilters) =>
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
      clearable: true,
    },
    {
      name: 'PASTURE',
      label: 'PASTURE',
      placeholder: 'SELECT_PASTURE',
      control: 'manySelect',
      options: lists.pasture,
      clearable: true,
      shown: (filters) => !isDeadOrSold(filters),
    },
    {
      name: 'CATTLE_GROUPS',
      label: 'GROUP',
      placeholder: 'SELECT_CATTLE_GROUPS',
      control: 'manySelect',
      options: lists.group,
      clearable: true,
    },
    dateRange('CREATED_AT', 'FILTER_FORM_CREATED_AT'),
    dateRange('BIRTH_DATE'),
    dateRange('WAENING_DATE', 'WEANING_DATE'),
    dateRange('YEARLING_DATE'),
    {
      name: 'WEANING_STATUS',
      label: 'WEANING_STATUS',
      control: 'pills',
      options: toPillOptions(lists.weaning),
      shown: ({ TYPE }) => TYPE?.length === 1 && includes(TYPE, animalTypeIds.Calf),
    },
    { ...dateRange('DEATH_DATE'), shown: isDead },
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
      clearable: true,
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
