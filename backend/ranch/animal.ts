import { addNames, type NamesById } from '../catalogue/namesById';
import type { RanchStore, StoredRecord } from '../store/ranchStore';
import { type Animal, unknownAnimal } from '../store/records';
import { removeAnimalsFromTasks } from './tasks';

/** An animal of which only what is given is known. */
export const withAnimalDefaults = (known: Partial<Animal>): Animal => ({
  ...unknownAnimal,
  decided: {},
  ...known,
});

const listed = (ids: number[], names: NamesById) =>
  ids.map((id) => ({ id, name: names.get(id) ?? '' }));

/** The animal as the application reads it: the whole row is overwritten from this, names included. */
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
    // Tells animals with the same ear tag apart.
    serialNumber: rest.id,
    cattleGroups: listed(cattleGroupIds, ranch.namesById('group')),
    deathCauses: listed(deathCauseIds, ranch.namesById('DeathCause')),
    media: media.map(({ id, fileName, key }) => ({ id, fileName, url: `${apiUrl}/media/${key}` })),
  };
};

type Field = keyof Animal['decided'];
type Places = Pick<Animal, 'pastureId' | 'cattleGroupIds'>;

/** Nobody can be sent into a pasture or a group that has been deleted. */
const refuseGonePlaces = (
  ranch: RanchStore,
  { pastureId, cattleGroupIds = [] }: Partial<Places>,
) => {
  if (pastureId) ranch.getUndeleted('pasture', pastureId);
  for (const id of cattleGroupIds) ranch.getUndeleted('group', id);
};

/** An animal that was born without a connection may name a place that is gone by now: it stands in none. */
export const removeDeletedPlaces = <T extends Places>(ranch: RanchStore, animal: T): T => {
  const isThere = (kind: 'pasture' | 'group', id: number) => !ranch.get(kind, id)?.isDeleted;
  return {
    ...animal,
    pastureId: isThere('pasture', animal.pastureId) ? animal.pastureId : 0,
    cattleGroupIds: animal.cattleGroupIds.filter((id) => isThere('group', id)),
  };
};

const DEAD = 2;
const SOLD = 3;

export const isDeadOrSold = ({ animalStatusId }: Partial<Animal>) =>
  animalStatusId === DEAD || animalStatusId === SOLD;

/** A dead or sold animal is in no pasture and no group, whatever a request says. */
const withoutPlacesIfGone = <T extends Partial<Animal>>(says: T, known: Partial<Animal> = {}): T =>
  isDeadOrSold({ ...known, ...says }) ? { ...says, pastureId: 0, cattleGroupIds: [] } : says;

/** Enters a new animal into the register. */
export const addAnimal = (ranch: RanchStore, says: Omit<Animal, 'decided'>) => {
  const entered = withoutPlacesIfGone(says);
  refuseGonePlaces(ranch, entered);
  return ranch.add('animal', { ...entered, decided: {} });
};

/**
 * Takes over what an activity says about its animal. Activities arrive in any order: for each field the
 * highest `precedence` wins.
 */
export const applyActivityToAnimal = (
  ranch: RanchStore,
  id: number,
  at: string,
  says: Partial<Animal>,
) => {
  const known = ranch.getOrThrow('animal', id);
  const { decided } = known;
  const fields = (Object.keys(says) as Field[]).filter((field) => (decided[field] ?? '') <= at);
  const taken = withoutPlacesIfGone<Partial<Animal>>(
    Object.fromEntries(fields.map((field) => [field, says[field]])),
    known,
  );
  refuseGonePlaces(ranch, taken);
  // A change even if nothing is taken over: the phone that sent it has done so already.
  const patch = {
    ...taken,
    decided: { ...decided, ...Object.fromEntries(fields.map((field) => [field, at])) },
  };
  ranch.update('animal', id, patch, known);
};

const OPEN = 1;

/** No activity has decided it: whatever is heard later of an earlier day counts. */
export const setOpenBreedingStatus = (ranch: RanchStore, id: number) => {
  const known = ranch.getOrThrow('animal', id);
  if (!known.breedStatusId) ranch.update('animal', id, { breedStatusId: OPEN }, known);
};

/**
 * The form shows these of a known animal without letting them be changed, so what it sends may be an
 * old copy: once an activity has decided one of them, only activities do.
 */
const LOCKED = new Set<string>([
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
] satisfies Field[]);

/** Takes over what a form says; what it changes has the `precedence` of this moment. */
export const applyAnimalForm = (
  ranch: RanchStore,
  id: number,
  says: Partial<Animal>,
  now: string,
) => {
  const known = ranch.getOrThrow('animal', id);
  const changed = (Object.keys(says) as Field[]).filter(
    (field) =>
      JSON.stringify(says[field]) !== JSON.stringify(known[field]) &&
      !(LOCKED.has(field) && known.decided[field]),
  );
  if (changed.length === 0) return known;
  const decided = Object.fromEntries(
    changed.filter((field) => !LOCKED.has(field)).map((field) => [field, now]),
  );
  const patch = withoutPlacesIfGone<Partial<Animal>>(
    Object.fromEntries(changed.map((field) => [field, says[field]])),
    known,
  );
  refuseGonePlaces(ranch, patch);
  if (isDeadOrSold(patch)) removeAnimalsFromTasks(ranch, [id]);
  return ranch.update('animal', id, { ...patch, decided: { ...known.decided, ...decided } }, known);
};
