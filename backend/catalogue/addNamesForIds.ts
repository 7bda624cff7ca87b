import { ACTIVITY_TYPES } from './activityTypes';
import { EAR_TAG_COLORS } from './earTagColors';
import { LANGUAGES } from './languages';
import { PREFERENCES } from './ranchPreferenceDefaults';

const fromObject = (names: Record<number, string>) =>
  new Map(Object.entries(names).map(([id, name]) => [Number(id), name]));

const fromValues = (values: { id: number; name: string }[]) =>
  new Map(values.map(({ id, name }) => [id, name]));

/**
 * Names by id in the lists that are the same on every ranch. All other lists are stored as records
 * of the ranch.
 */
const NAMES_BY_LIST = {
  ownership: fromObject({ 1: 'Purchased', 2: 'Raised' }),
  breedingMethod: fromObject({ 1: 'Natural', 2: 'AI', 3: 'IVF' }),
  checkMethod: fromObject({ 1: 'Rectal Palpation', 2: 'Ultrasound', 3: 'Observation', 4: 'Blood' }),
  calfSex: fromObject({ 1: 'BullCalf', 2: 'Heifer' }),
  color: fromValues(EAR_TAG_COLORS),
  colorCode: new Map(EAR_TAG_COLORS.map(({ id, description }) => [id, description])),
  landOwnership: fromObject({ 1: 'Owned', 2: 'Rented', 3: 'Leased', 4: 'Purchased' }),
  frequency: fromObject({ 1: 'Monthly', 2: 'Yearly' }),
  currency: fromValues(PREFERENCES.CurrencyUnit.defaultChoices),
  language: fromValues(LANGUAGES),
  activityType: fromValues(ACTIVITY_TYPES),
};

export type FixedListName = keyof typeof NAMES_BY_LIST;
export const NAMES_IN_FIXED_LISTS: Record<string, Map<number, string> | undefined> = NAMES_BY_LIST;

/**
 * For each response field with an id: the response field for the name, and the list that contains
 * the name.
 */
const NAME_FIELDS: Record<string, [nameField: string, list: string]> = {
  pastureId: ['pasture', 'pasture'],
  previousPastureId: ['previousPasture', 'pasture'],
  groupId: ['group', 'group'],
  animalTypeId: ['animalType', 'AnimalType'],
  animalGenderId: ['animalGender', 'AnimalGender'],
  animalStatusId: ['animalStatus', 'AnimalStatus'],
  breedId: ['breed', 'Breed'],
  breedStatusId: ['breedStatusName', 'BreedStatus'],
  animalConceptionTypeId: ['animalConceptionType', 'AnimalConceptionType'],
  animalOwnershipTypeId: ['animalOwnershipType', 'ownership'],
  deathCauseId: ['deathCauseName', 'DeathCause'],
  sireId: ['sireName', 'animal'],
  damId: ['damName', 'animal'],
  activityPurposeId: ['activityPurpose', 'ActivityPurpose'],
  activityContactId: ['activityContact', 'user'],
  activityCastrationTypeId: ['activityCastrationType', 'ActivityCastrationType'],
  breedingMethodId: ['breedingMethod', 'breedingMethod'],
  semenContainerId: ['semenContainer', 'SemenContainer'],
  pregnancyCheckMethodId: ['pregnancyCheckMethod', 'checkMethod'],
  resultId: ['result', 'BreedStatus'],
  sexIdentifiedId: ['sexIdentified', 'calfSex'],
  bloodTestId: ['bloodTest', 'BloodTest'],
  causeOfDeathId: ['causeOfDeath', 'DeathCause'],
};

export interface NamesById {
  get: (id: number) => string | undefined;
}

interface NameSource {
  namesById: (list: string) => NamesById;
}

/**
 * Returns a copy of a record that also contains the name for each id, such as the name of the
 * pasture. The name is empty if the record has no such id.
 */
export const addNamesForIds = <T extends object>(
  ranch: NameSource,
  record: T,
): T & Record<string, unknown> => {
  const withNames = { ...record } as Record<string, unknown>;
  for (const key of Object.keys(record)) {
    const [nameField, list] = NAME_FIELDS[key] ?? [];
    const id = withNames[key];
    if (nameField && list) {
      withNames[nameField] = (id && ranch.namesById(list).get(Number(id))) || '';
    }
  }
  return withNames as T & Record<string, unknown>;
};
