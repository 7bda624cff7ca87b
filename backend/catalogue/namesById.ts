/*
 * Puts readable names beside the ids in a record. `FIXED` holds the lists that are built into the
 * code, and `NAMED` tells for an id field which name field to fill and which list to search.
 * `addNames` walks through a record and asks the ranch for the names of the fields it finds in
 * `NAMED`.
 */
import { ACTIVITY_TYPES } from './activityTypes';
import { EAR_TAG_COLORS } from './colors';
import { LANGUAGES } from './languages';
import { PREFERENCES } from './preferences';

/**
 * Object keys are strings at run time. Without `Number`, the map would hold '1' and a lookup of 1
 * would find nothing.
 */
const list = (names: Record<number, string>) =>
  new Map(Object.entries(names).map(([id, name]) => [Number(id), name]));

const named = (values: { id: number; name: string }[]) =>
  new Map(values.map(({ id, name }) => [id, name]));

/** Lists that the application knows by heart; everything else is a record. */
const FIXED = {
  ownership: list({ 1: 'Purchased', 2: 'Raised' }),
  breedingMethod: list({ 1: 'Natural', 2: 'AI', 3: 'IVF' }),
  checkMethod: list({ 1: 'Rectal Palpation', 2: 'Ultrasound', 3: 'Observation', 4: 'Blood' }),
  calfSex: list({ 1: 'BullCalf', 2: 'Heifer' }),
  color: named(EAR_TAG_COLORS),
  colorCode: new Map(EAR_TAG_COLORS.map(({ id, description }) => [id, description])),
  landOwnership: list({ 1: 'Owned', 2: 'Rented', 3: 'Leased', 4: 'Purchased' }),
  frequency: list({ 1: 'Monthly', 2: 'Yearly' }),
  currency: named(PREFERENCES.CurrencyUnit.defaultChoices),
  language: named(LANGUAGES),
  activityType: named(ACTIVITY_TYPES),
};

export type FixedListName = keyof typeof FIXED;
/**
 * The wider type allows a lookup by any string; a list that is not fixed, such as 'Breed', gives
 * undefined.
 */
export const NAMES_IN_FIXED_LISTS: Record<string, Map<number, string> | undefined> = FIXED;

/** Which text stands beside which id in an answer, and the list it is taken from. */
const NAMED: Record<string, [name: string, list: string]> = {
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

/** Names by id. */
export interface NamesById {
  get: (id: number) => string | undefined;
}

interface Ranch {
  namesById: (list: string) => NamesById;
}

/** The record with the name beside each of its ids; no id, no name. */
export const addNames = <T extends object>(
  ranch: Ranch,
  record: T,
): T & Record<string, unknown> => {
  // Works on a copy, so the caller's record keeps its fields.
  const named = { ...record } as Record<string, unknown>;
  for (const key of Object.keys(record)) {
    // A key without an entry gives two undefined values and is skipped below.
    const [name, from] = NAMED[key] ?? [];
    const value = named[key];
    // An id of null, 0 or '' gives an empty name without a lookup, and so does an id that the list
    // doesn't contain: `sireId: null` yields `sireName: ''`. `Number` lets an id sent as '2' match
    // the key 2.
    if (name && from) named[name] = (value && ranch.namesById(from).get(Number(value))) || '';
  }
  return named as T & Record<string, unknown>;
};
