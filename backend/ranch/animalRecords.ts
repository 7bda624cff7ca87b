import { type EntryPrecedence, hasPrecedence } from '../activities/animalFieldPrecedence';
import { toLocalDay } from '../activities/localTime';
import { addNamesForIds, type NamesById } from '../catalogue/addNamesForIds';
import { createBadRequestError } from '../http/apiResponsesAndErrors';
import type { RanchStore, StoredRecord } from '../store/ranchStore';
import { type Animal, DEFAULT_ANIMAL } from '../store/recordTypes';
import { BREEDING_STATUS } from './animalPropertyIds';
import { removeAnimalsFromTasks } from './tasksAndReminders';

/**
 * Returns a complete animal record. Fields that are missing in `fields` get their default value.
 */
export const addAnimalDefaults = (fields: Partial<Animal>): Animal => ({
  ...DEFAULT_ANIMAL,
  decided: {},
  ...fields,
});

const withNames = (ids: number[], names: NamesById) =>
  ids.map((id) => ({ id, name: names.get(id) ?? '' }));

/**
 * Converts a stored animal to the format of the server's responses. The response contains all
 * fields, because the app replaces the animal's whole row in its database.
 */
export const toAnimalResponse = (
  ranch: RanchStore,
  stored: StoredRecord<Animal>,
  apiUrl: string,
) => {
  const { decided, lastCalvingDate, cattleGroupIds, deathCauseIds, mediaIds, ...rest } = stored;
  const [deathCauseId = 0] = deathCauseIds;
  const media = mediaIds.flatMap((id) => ranch.get('media', id) ?? []);
  return {
    ...addNamesForIds(ranch, { ...rest, deathCauseId, ranchId: ranch.id }),
    ranch: ranch.namesById('ranch').get(ranch.id),
    color: ranch.namesById('color').get(rest.colorId) ?? '',
    colorCode: ranch.namesById('colorCode').get(rest.colorId) ?? '',
    // If several animals have the same ear tag, the app shows the serial number to tell them apart.
    serialNumber: rest.id,
    cattleGroups: withNames(cattleGroupIds, ranch.namesById('group')),
    deathCauses: withNames(deathCauseIds, ranch.namesById('DeathCause')),
    media: media.map(({ id, fileName, key }) => ({ id, fileName, url: `${apiUrl}/media/${key}` })),
  };
};

type AnimalField = keyof Animal['decided'];
type Places = Pick<Animal, 'pastureId' | 'cattleGroupIds'>;

/** Throws if a request would move an animal to a deleted pasture or cattle group. */
const rejectDeletedPlaces = (
  ranch: RanchStore,
  { pastureId, cattleGroupIds = [] }: Partial<Places>,
) => {
  if (pastureId) ranch.getUndeleted('pasture', pastureId);
  for (const id of cattleGroupIds) ranch.getUndeleted('group', id);
};

/**
 * Returns a copy of an animal without deleted pastures and cattle groups. A phone without a
 * connection can add a calf to a pasture that another user has deleted.
 */
export const copyWithoutDeletedPastureOrGroup = <T extends Places>(
  ranch: RanchStore,
  animal: T,
): T => {
  const exists = (kind: 'pasture' | 'group', id: number) => !ranch.get(kind, id)?.isDeleted;
  return {
    ...animal,
    pastureId: exists('pasture', animal.pastureId) ? animal.pastureId : 0,
    cattleGroupIds: animal.cattleGroupIds.filter((id) => exists('group', id)),
  };
};

export const DEAD_STATUS_ID = 2;
export const SOLD_STATUS_ID = 3;

export const isDeadOrSold = ({ animalStatusId }: Partial<Animal>) =>
  animalStatusId === DEAD_STATUS_ID || animalStatusId === SOLD_STATUS_ID;

/**
 * Returns `changes`, the changed fields of an animal. If the animal is dead or sold after the
 * change, the result also removes the animal from its pasture and cattle groups.
 */
const withoutPlacesIfGone = <T extends Partial<Animal>>(
  changes: T,
  current: Partial<Animal> = {},
): T =>
  isDeadOrSold({ ...current, ...changes })
    ? { ...changes, pastureId: 0, cattleGroupIds: [] }
    : changes;

/**
 * Adds an animal to the ranch. Throws if the animal's pasture or one of its cattle groups is
 * deleted.
 */
export const addAnimal = (ranch: RanchStore, fields: Omit<Animal, 'decided'>) => {
  const animal = withoutPlacesIfGone(fields);
  rejectDeletedPlaces(ranch, animal);
  return ranch.add('animal', { ...animal, decided: {} });
};

/**
 * Fields of an animal that describe events which happen only once in its life, such as its weaning.
 * The activity that was entered last sets them, even if its day is earlier, so that users can
 * correct a wrong date.
 */
const FIELDS_OF_SINGLE_EVENTS = new Set<AnimalField>([
  'weaningDate',
  'weaningWeight',
  'yearlingDate',
  'yearlingWeight',
  'castrationDate',
  'castrationTypeId',
]);

/**
 * An animal that was added with an expected calving date was pregnant on that day. A breeding of an
 * earlier day doesn't change this, because it has led to the pregnancy. Other activities can replace
 * the values that an animal was added with, because users often add an animal as it was before the
 * activity. For example, a cow may have calved before she was added.
 */
const getPrecedenceOfEnteredPregnancy = (
  { expectedCalvingDate, createdOn }: StoredRecord<Animal>,
  { breedStatusId }: Partial<Animal>,
  timeZone: string,
): Animal['decided'] => {
  if (!expectedCalvingDate || breedStatusId !== BREEDING_STATUS.exposed) return {};
  const day = toLocalDay(timeZone, createdOn);
  const precedence = { session: 0, byPhoneClock: day, byServerClock: day };
  return { breedStatusId: precedence, expectedCalvingDate: precedence };
};

/**
 * Changes the fields of an animal after an activity. Phones can send activities in any order, so a
 * field stays as it is if a more recent activity or form has already set it.
 */
export const applyActivityToAnimal = (
  ranch: RanchStore,
  id: number,
  precedence: EntryPrecedence,
  changes: Partial<Animal>,
  timeZone: string,
) => {
  const animal = ranch.getOrThrow('animal', id);
  const decided = {
    ...getPrecedenceOfEnteredPregnancy(animal, changes, timeZone),
    ...animal.decided,
  };
  const fields = (Object.keys(changes) as AnimalField[]).filter((field) =>
    hasPrecedence(precedence, decided[field], FIELDS_OF_SINGLE_EVENTS.has(field)),
  );
  const acceptedChanges = withoutPlacesIfGone<Partial<Animal>>(
    Object.fromEntries(fields.map((field) => [field, changes[field]])),
    animal,
  );
  // Nobody can move a deleted animal to another place, so its activities are always accepted.
  if (!animal.isDeleted) rejectDeletedPlaces(ranch, acceptedChanges);
  const newPrecedences = Object.fromEntries(fields.map((field) => [field, precedence]));
  // The animal's record gets a new timestamp even if none of its fields change, so that the phone
  // pulls the correct values again.
  ranch.update(
    'animal',
    id,
    { ...acceptedChanges, decided: { ...animal.decided, ...newPrecedences } },
    animal,
  );
};

/**
 * Sets an animal's breeding status to "open" (not pregnant) if the animal has no breeding status.
 * The date of this change is not stored, so that activities of earlier days can still replace the
 * status when they arrive later.
 */
export const setMissingBreedingStatusToOpen = (ranch: RanchStore, id: number) => {
  const animal = ranch.getOrThrow('animal', id);
  if (!animal.breedStatusId)
    ranch.update('animal', id, { breedStatusId: BREEDING_STATUS.open }, animal);
};

/**
 * Fields that users can't edit when they change an existing animal. The app's form still sends
 * these fields with values that may be outdated, so the server ignores them if an activity has set
 * the field.
 */
const READ_ONLY_FIELDS = new Set<string>([
  'animalStatusId',
  'animalTypeId',
  'animalGenderId',
  'breedStatusId',
  'expectedCalvingDate',
  'lastCalvingDate',
  'breedId',
  'pastureId',
  'weight',
  'weaningDate',
  'weaningWeight',
  'yearlingDate',
  'yearlingWeight',
] satisfies AnimalField[]);

/**
 * Changes an animal after a user has saved the animal form. Stores `precedence` for each changed
 * field, which decides whether a later request may change the field again.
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

/**
 * Throws if a pasture or cattle group still contains animals. Only empty pastures and groups can be
 * deleted.
 */
export function rejectIfAnimalsInside(ranch: RanchStore, isInside: (animal: Animal) => boolean) {
  if (ranch.all('animal').some(isInside))
    throw createBadRequestError('There are still animals in it.');
}
