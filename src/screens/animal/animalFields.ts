import type { FieldDefinition } from '@/components/fields/FormFields';
import { isItemWithId, toPillOptions } from '@/components/fields/listItemIdsAndNames';
import { createSelectPropsWithAddButton } from '@/components/fields/useSelectPropsWithAddButton';
import { matchesPattern, required, type Validator } from '@/components/fields/validators';
import { animalTypeIds, breedStatusIds, genderIds, statusIds } from '@/constants/animals';
import type { ListKind } from '@/constants/choiceLists';
import { PERMISSIONS_CONSTANTS } from '@/constants/userRolesAndPermissions';
import { isFemale } from '@/core/animals/animalTraits';
import type { AnimalFormValues } from '@/core/animals/convertAnimalFormToRequest';
import { addCattleGroup } from '@/core/groups/groupList';
import { addDeathCause } from '@/core/lists/editChoiceLists';
import { addPasture } from '@/core/pastures/pastureList';
import type { IdAndName } from '@/database/tables/jsonColumnContents';
import { useTranslate } from '@/localization/i18n';
import {
  useCattleGroups,
  useChoiceList,
  useChoiceListWithDeleted,
  useEarTagColors,
  usePastures,
  usePermission,
  usePreference,
} from '@/store/ranchDataHooks';
import { useAppDispatch, useAppSelector } from '@/store/store';
import { allowSpecialCharacterRegex, onlyNumberAndAlphabets } from '@/utils/inputPatterns';
import { sortValuesByName } from '@/utils/texts';

export type AnimalField = FieldDefinition<AnimalFormValues>;

/** Whether the form adds an animal, edits one, or adds a calf whose birth is being recorded. */
type AnimalFormMode = 'add' | 'edit' | 'calf';

export interface AnimalFormContext {
  mode: AnimalFormMode;
  /** The initial values of the animal's form. */
  start: AnimalFormValues;
  /** The values that a newborn calf gets from the breeding. Their fields are read-only. */
  breedingValues?: AnimalFormValues;
  /** The animal's local id; empty for a new animal. */
  id: string;
  /** The animal's groups. This device may not know all of them from the list of groups yet. */
  storedGroups: IdAndName[];
  /** True for an animal that the server does not have yet, such as a calf that it has refused. */
  isUnsent?: boolean;
  /** True for the first animal of a ranch, which can't have the status "Sold". */
  isFirst: boolean;
}

const { Active, Dead, Sold, Reference } = statusIds;

export const isDeadOrReference = ({ STATUS }: AnimalFormValues) =>
  STATUS === Dead || STATUS === Reference;
const isDead = ({ STATUS }: AnimalFormValues) => STATUS === Dead;
const isCalf = ({ TYPE }: AnimalFormValues) => TYPE === animalTypeIds.Calf;
const isSteer = (form: AnimalFormValues) =>
  isCalf(form) && form.SEX === genderIds.Steer && !isDead(form);
const canBreed = ({ STATUS, TYPE, SEX }: AnimalFormValues) =>
  (!STATUS || STATUS === Active) &&
  isFemale({ animalTypeId: Number(TYPE), animalGenderId: Number(SEX) });

/**
 * Validates only values that the user has changed, because values that were stored earlier may
 * break newer rules.
 */
export const validateOnlyIfChanged =
  (stored: unknown, ...checks: Validator[]): Validator =>
  (value, values) =>
    value === stored ? undefined : checks.map((check) => check(value, values)).find(Boolean);

const hasValidCharacters = matchesPattern(
  onlyNumberAndAlphabets,
  'ONLY_NUMBERS_ALPHANUMERIC_NO_SPACE_ALLOWED',
);

/**
 * Returns the fields that are always visible in the form of an animal, such as ear tag, type and
 * breed.
 */
export function useMainAnimalFields({
  mode,
  start,
  storedGroups,
  isFirst,
  isUnsent,
}: AnimalFormContext): AnimalField[] {
  const t = useTranslate();
  const dispatch = useAppDispatch();
  const groups = useCattleGroups();
  // These groups must be among the options, because the group field treats selected groups that are
  // not among its options as deleted and removes them.
  const newGroups = storedGroups.filter(
    ({ id }) => !groups.some((group) => isItemWithId(group, id)),
  );
  const ranchId = useAppSelector(({ user }) => user.ranch?.id);
  const usesSelectField = usePermission(PERMISSIONS_CONSTANTS.ANIMAL.COW_STATUS);
  const tagIsFixed = !usePreference('EarTagEditable') && !isUnsent;
  const eidIsFixed = !usePreference('EIDEditable') && !isUnsent;
  const lists = {
    color: useEarTagColors(),
    status: toPillOptions(useChoiceList('AnimalStatus')).filter(
      ({ id }) => !isFirst || id !== Sold,
    ),
    type: toPillOptions(useChoiceList('AnimalType')),
    sex: toPillOptions(useChoiceList('AnimalGender')),
    breedStatus: useChoiceList('BreedStatus'),
    // `localeCompare` is slow on Android, and the form sorts the breeds again at every key.
    breed: sortValuesByName(useChoiceListWithDeleted('Breed')),
    pasture: usePastures(),
    castration: useChoiceList('ActivityCastrationType'),
    deathCause: useChoiceListWithDeleted('DeathCause'),
    group: [...groups, ...newGroups],
  };
  const addValue = (kind: ListKind) => async (name: string) =>
    (await dispatch(addDeathCause(kind, name))).added;
  const isEdited = () => mode === 'edit';
  const isNotNew = () => mode !== 'add';

  return [
    {
      name: 'VISUAL_ID',
      label: 'VISUAL_ID',
      placeholder: 'PLACEHOLDER_EAR_TAG',
      maxLength: 16,
      checks: [required, validateOnlyIfChanged(start.VISUAL_ID, hasValidCharacters)],
      // If the owner forbids changes while a user is typing, the user can still finish.
      locked: ({ VISUAL_ID }) => mode === 'edit' && tagIsFixed && VISUAL_ID === start.VISUAL_ID,
    },
    {
      name: 'EID',
      label: 'EID',
      placeholder: 'PLACEHOLDER_EID',
      maxLength: 16,
      checks: [
        validateOnlyIfChanged(
          start.EID,
          hasValidCharacters,
          matchesPattern(/^.{3,}$/, 'EID_MIN_REQUIRE'),
        ),
      ],
      locked: ({ EID }) => mode === 'edit' && eidIsFixed && EID === start.EID,
    },
    {
      name: 'CATTLE_NAME',
      label: 'CATTLE_NAME',
      placeholder: 'PLACEHOLDER_CATTLE_NAME',
      maxLength: 24,
    },
    { name: 'EAR_TAG_COLOR_ID', label: 'TAG_COLOR', control: 'color', options: lists.color },
    {
      name: 'STATUS',
      label: 'STATUS',
      control: 'pills',
      options: lists.status,
      checks: [required],
      locked: isEdited,
    },
    {
      name: 'TYPE',
      label: 'TYPE',
      control: 'pills',
      options: lists.type,
      checks: [required],
      locked: isNotNew,
      alsoSets: () => ({ BREEDING_STATUS: null, EXPECTED_CALVING_DATE: null }),
    },
    {
      name: 'SEX',
      label: 'SEX',
      control: 'pills',
      options: lists.sex,
      checks: [required],
      shown: isCalf,
      locked: isEdited,
      alsoSets: (sex) => ({
        BREEDING_STATUS: mode === 'calf' && sex === genderIds.Heifer ? breedStatusIds.Open : null,
      }),
    },
    {
      name: 'BREEDING_STATUS',
      label: 'BREEDING_STATUS',
      placeholder: 'SELECT_BREEDING_STATUS',
      ...(usesSelectField
        ? { control: 'select', options: lists.breedStatus }
        : { control: 'pills', options: toPillOptions(lists.breedStatus) }),
      checks: [required],
      shown: canBreed,
      locked: isNotNew,
    },
    {
      name: 'EXPECTED_CALVING_DATE',
      label: 'EXCEPTED_CALVING_DATE',
      control: 'date',
      allowFuture: true,
      shown: ({ BREEDING_STATUS, STATUS }) =>
        BREEDING_STATUS === breedStatusIds.Pregnant && STATUS === Active,
      locked: isEdited,
    },
    {
      name: 'BREED',
      label: 'BREED',
      placeholder: 'SELECT_BREED',
      control: 'select',
      checks: [required],
      locked: isEdited,
      ...createSelectPropsWithAddButton(
        lists.breed,
        {
          add: 'ADD_NEW_BREED',
          name: 'BREED_NAME',
          placeholder: 'BREED_PLACEHOLDER',
          taken: 'BREED_ALREADY_EXISTS',
          none: { message: 'NO_BREED_YET', description: 'NO_BREED_SUBTITLE' },
          maxLength: 50,
          pattern: allowSpecialCharacterRegex,
        },
        addValue('Breed'),
        t,
      ),
    },
    {
      name: 'PASTURE',
      label: 'PASTURE',
      placeholder: 'SELECT_PASTURE',
      control: 'select',
      checks: [required],
      shown: (form) => !isDeadOrReference(form),
      locked: isEdited,
      ...createSelectPropsWithAddButton(
        lists.pasture,
        {
          add: 'ADD_NEW_PASTURE',
          name: 'PASTURE_NAME',
          placeholder: 'PASTURE_PLACEHOLDER',
          taken: 'PASTURE_ALREADY_EXISTS',
          none: { message: 'NO_PASTURE_YET', description: 'NO_PASTURE_SUBTITILE' },
          maxLength: 50,
          pattern: allowSpecialCharacterRegex,
        },
        (name, key) => dispatch(addPasture({ name, ranchId }, key)),
        t,
      ),
    },
    {
      name: 'CASTRATION_DATE',
      label: 'CASTRATION_DATE',
      control: 'date',
      shown: isSteer,
    },
    {
      name: 'CASTRATION_TYPE',
      label: 'CASTRATION_TYPE',
      placeholder: 'SELECT_CASTRATION_TYPE',
      control: 'select',
      options: lists.castration,
      shown: isSteer,
    },
    { name: 'DEATH_DATE', label: 'DEATH_DATE', control: 'date', shown: isDead },
    {
      name: 'DEATH_CAUSE',
      label: 'DEATH_CAUSE',
      placeholder: 'SELECT_DEATH_CAUSE',
      control: 'manySelect',
      shown: isDead,
      ...createSelectPropsWithAddButton(
        lists.deathCause,
        {
          add: 'ADD_DEATH_CAUSE',
          name: 'DEATH_CAUSE_NAME',
          placeholder: 'PLACEHOLDER_ENTER_DEATH_CAUSE_NAME',
          taken: 'DEATH_CAUSE_ALREADY_EXISTS',
          maxLength: 50,
        },
        addValue('DeathCause'),
        t,
      ),
    },
    {
      name: 'CATTLE_GROUPS',
      label: 'GROUP',
      placeholder: 'SELECT_GROUP',
      control: 'manySelect',
      ...createSelectPropsWithAddButton(
        lists.group,
        {
          add: 'ADD_NEW_GROUP',
          name: 'GROUP_NAME',
          placeholder: 'PLACEHOLDER_ENTER_GROUP_NAME',
          taken: 'GROUP_ALREADY_EXISTS',
          none: { message: 'NO_GROUP_CATTLE_YET', description: 'NO_GROUP_CATTLE_SUBTITILE' },
          maxLength: 50,
          pattern: allowSpecialCharacterRegex,
        },
        (name, key) => dispatch(addCattleGroup(name, key)),
        t,
      ),
    },
  ];
}
