import { type EntryPrecedence, hasPrecedence } from '../activities/entryPrecedence';
import { addNames, type NamesById } from '../catalogue/namesById';
import type { RanchStore, StoredRecord } from '../store/ranchStore';
import { type Animal, unknownAnimal } from '../store/records';
import { removeAnimalsFromTasks } from './tasks';

/** Returns a complete animal record. Fields that are not in `fields` are empty. */
export const withAnimalDefaults = (fields: Partial<Animal>): Animal => ({
  ...unknownAnimal,
  decided: {},
  ...fields,
});

const withNames = (ids: number[], names: NamesById) =>
  ids.map((id) => ({ id, name: names.get(id) ?? '' }));

/**
 * Converts a stored animal to the format of responses. It contains all fields, because the app
 * replaces its whole row.
 */
export const toAnimalResponse = (
  ranch: RanchStore,
  stored: StoredRecord<Animal>,
  apiUrl: string,
) => {
  const { decided, cattleGroupIds, deathCauseIds, mediaIds, ...rest } = stored;
  const [deathCauseId = 0] = deathCauseIds;
  const media = mediaIds.flatMap((id) => ranch.get('media', id) ?? []);
  return {
    ...addNames(ranch, { ...rest, deathCauseId, ranchId: ranch.id }),
    ranch: ranch.namesById('ranch').get(ranch.id),
    color: ranch.namesById('color').get(rest.colorId) ?? '',
    colorCode: ranch.namesById('colorCode').get(rest.colorId) ?? '',
    // The app shows this number if several animals have the same ear tag.
    serialNumber: rest.id,
    cattleGroups: withNames(cattleGroupIds, ranch.namesById('group')),
    deathCauses: withNames(deathCauseIds, ranch.namesById('DeathCause')),
    media: media.map(({ id, fileName, key }) => ({ id, fileName, url: `${apiUrl}/media/${key}` })),
  };
};

type AnimalField = keyof Animal['decided'];
type Places = Pick<Animal, 'pastureId' | 'cattleGroupIds'>;

/** Throws if an animal would be moved to a deleted pasture or group. */
const rejectDeletedPlaces = (
  ranch: RanchStore,
  { pastureId, cattleGroupIds = [] }: Partial<Places>,
) => {
  if (pastureId) ranch.getUndeleted('pasture', pastureId);
  for (const id of cattleGroupIds) ranch.getUndeleted('group', id);
};

/**
 * Removes deleted pastures and groups from an animal. A phone without a connection can add a calf
 * to a pasture that another user has deleted.
 */
export const removeDeletedPlaces = <T extends Places>(ranch: RanchStore, animal: T): T => {
  const exists = (kind: 'pasture' | 'group', id: number) => !ranch.get(kind, id)?.isDeleted;
  return {
    ...animal,
    pastureId: exists('pasture', animal.pastureId) ? animal.pastureId : 0,
    cattleGroupIds: animal.cattleGroupIds.filter((id) => exists('group', id)),
  };
};

const DEAD = 2;
const SOLD = 3;

export const isDeadOrSold = ({ animalStatusId }: Partial<Animal>) =>
  animalStatusId === DEAD || animalStatusId === SOLD;

/**
 * Returns `changes`. If they leave the animal dead or sold, they also remove it from its pasture
 * and groups.
 */
const withoutPlacesIfGone = <T extends Partial<Animal>>(
  changes: T,
  current: Partial<Animal> = {},
): T =>
  isDeadOrSold({ ...current, ...changes })
    ? { ...changes, pastureId: 0, cattleGroupIds: [] }
    : changes;

/** Adds an animal. Throws if its pasture or one of its groups is deleted. */
export const addAnimal = (ranch: RanchStore, fields: Omit<Animal, 'decided'>) => {
  const animal = withoutPlacesIfGone(fields);
  rejectDeletedPlaces(ranch, animal);
  return ranch.add('animal', { ...animal, decided: {} });
};

/**
 * Changes the fields of an animal after an activity. Activities can arrive in any order, so a field
 * is only changed if no entry with a higher `precedence` has set it.
 */
export const applyActivityToAnimal = (
  ranch: RanchStore,
  id: number,
  precedence: EntryPrecedence,
  changes: Partial<Animal>,
) => {
  const animal = ranch.getOrThrow('animal', id);
  const { decided } = animal;
  const fields = (Object.keys(changes) as AnimalField[]).filter((field) =>
    hasPrecedence(precedence, decided[field]),
  );
  const acceptedChanges = withoutPlacesIfGone<Partial<Animal>>(
    Object.fromEntries(fields.map((field) => [field, changes[field]])),
    animal,
  );
  rejectDeletedPlaces(ranch, acceptedChanges);
  const newPrecedences = Object.fromEntries(fields.map((field) => [field, precedence]));
  // Updates the record even without accepted changes, so that the phone pulls the correct values
  // again.
  ranch.update(
    'animal',
    id,
    { ...acceptedChanges, decided: { ...decided, ...newPrecedences } },
    animal,
  );
};

const OPEN_STATUS = 1;

/**
 * Sets the breeding status to "open" if there is none. Stores no precedence for it, so that
 * activities of earlier days that arrive later can still set the status.
 */
export const setOpenBreedingStatus = (ranch: RanchStore, id: number) => {
  const animal = ranch.getOrThrow('animal', id);
  if (!animal.breedStatusId) ranch.update('animal', id, { breedStatusId: OPEN_STATUS }, animal);
};

/**
 * Fields that users can't edit in the form of an existing animal. The form sends them with values
 * that may be outdated, so they are ignored if an activity has set the field.
 */
const READ_ONLY_FIELDS = new Set<string>([
  'animalStatusId',
  'animalTypeId',
  'animalGenderId',
  'breedStatusId',
  'expectedCalvingDate',
  'breedId',
  'pastureId',
  'weight',
  'weaningDate',
  'weaningWeight',
  'yearlingDate',
  'yearlingWeight',
] satisfies AnimalField[]);

/**
 * Changes an animal by the data of the app's form, and stores `precedence` for the changed fields.
 */
export const applyAnimalForm = (
  ranch: RanchStore,
  id: number,
  formData: Partial<Animal>,
  precedence: EntryPrecedence,
) => {
  const animal = ranch.getOrThrow('animal', id);
  const changedFields = (Object.keys(formData) as AnimalField[]).filter(
    (field) =>
      JSON.stringify(formData[field]) !== JSON.stringify(animal[field]) &&
      !(READ_ONLY_FIELDS.has(field) && animal.decided[field]),
  );
  if (changedFields.length === 0) return animal;
  const newPrecedences = Object.fromEntries(
    changedFields
      .filter((field) => !READ_ONLY_FIELDS.has(field))
      .map((field) => [field, precedence]),
  );
  const changes = withoutPlacesIfGone<Partial<Animal>>(
    Object.fromEntries(changedFields.map((field) => [field, formData[field]])),
    animal,
  );
  rejectDeletedPlaces(ranch, changes);
  if (isDeadOrSold(changes)) removeAnimalsFromTasks(ranch, [id]);
  const decided = { ...animal.decided, ...newPrecedences };
  return ranch.update('animal', id, { ...changes, decided }, animal);
};
