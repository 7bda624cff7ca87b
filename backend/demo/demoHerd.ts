import { RAISED_OWNERSHIP_ID } from '../ranch/animalPropertyIds';
import { addAnimalDefaults } from '../ranch/animalRecords';
import type { RanchStore } from '../store/ranchStore';
import type { Animal } from '../store/recordTypes';
import type { ActivityRecorder } from './activityRecorder';
import {
  BREEDS,
  type Breed,
  calculateWeightAtAge,
  type createEarTagGenerator,
} from './breedWeightsAndEarTags';
import type { DemoDateConverters } from './demoDates';
import type { PastureName } from './demoPastures';
import type { SeededRandom } from './seededRandom';

export const DEMO_CATTLE_GROUPS = [
  'Milking Herd',
  'Dry Cows',
  'Heifers',
  'Calves',
  'Bulls',
] as const;
export type DemoCattleGroupName = (typeof DEMO_CATTLE_GROUPS)[number];

export interface Sire {
  id: number;
  breed: Breed;
}

/**
 * State of an animal of the demo ranch, which determines the activities that are recorded for it
 * next. Days are numbers relative to today: yesterday is -1.
 */
export interface DemoAnimal {
  id: number;
  breed: Breed;
  isFemale: boolean;
  born: number;
  /**
   * Weight of the animal relative to the average of its breed. With 1.05 the animal is 5 % heavier.
   */
  weightFactor: number;
  isWeaned?: boolean;
  isCastrated?: boolean;
  isYearling?: boolean;
  hasCalved?: boolean;
  isDry?: boolean;
  /** The animal is dead or sold. */
  isGone?: boolean;
  calvedOn?: number;
  bredOn?: number | undefined;
  sire?: Sire;
  dueOn?: number | undefined;
}

/** Data of the demo ranch while its past activities are created. */
export interface DemoFarm {
  ranch: RanchStore;
  recorder: ActivityRecorder;
  dates: DemoDateConverters;
  random: SeededRandom;
  nextEarTag: ReturnType<typeof createEarTagGenerator>;
  pastureIds: Record<PastureName, number>;
  groupIds: Record<DemoCattleGroupName, number>;
  /** User ids of the people who work on the demo ranch. */
  staff: { owner: number; manager: number; milker: number };
  herd: DemoAnimal[];
  /**
   * Sires of the demo herd. `bull` lives on the ranch. The bulls in `bySemen` live on other
   * ranches, which sold their semen.
   */
  sires: { bull: Sire; bySemen: Sire[] };
}

/** Returns a random sire for a cow. In nine of ten cases the sire has the cow's breed. */
export const chooseSire = (breed: Breed, sires: Sire[], random: SeededRandom) => {
  const sameBreed = sires.filter((sire) => sire.breed === breed);
  return random.pickOne(sameBreed.length > 0 && random.happens(0.9) ? sameBreed : sires);
};

export const findAnimalsOnRanch = ({ herd }: DemoFarm) => herd.filter(({ isGone }) => !isGone);

export const isPregnant = ({ dueOn }: DemoAnimal) => dueOn !== undefined;

export const getIdsOfAnimals = (animals: DemoAnimal[]) => animals.map(({ id }) => id);

export const calculateWeightOnDay = (day: number, { breed, born, weightFactor }: DemoAnimal) =>
  calculateWeightAtAge(breed, day - born, weightFactor);

/** Adds an animal to the stored records of the demo ranch and to the list `herd`. */
export const addToHerd = (
  {
    ranch,
    dates,
    random,
    nextEarTag,
    herd,
  }: Pick<DemoFarm, 'ranch' | 'dates' | 'random' | 'nextEarTag' | 'herd'>,
  state: Omit<DemoAnimal, 'id' | 'weightFactor'>,
  recordFields: Partial<Animal>,
): DemoAnimal => {
  const weightFactor = random.between(0.93, 1.07);
  const { id } = ranch.add(
    'animal',
    addAnimalDefaults({
      ...nextEarTag(dates.yearOnEarTag(state.born), state.isFemale),
      breedId: BREEDS[state.breed].id,
      birthDate: dates.utc(state.born, 12),
      birthWeight: Math.round(BREEDS[state.breed].birthWeight * weightFactor),
      animalOwnershipTypeId: RAISED_OWNERSHIP_ID,
      ownersName: 'Sam Miller',
      ...recordFields,
    }),
  );
  const animal = { ...state, id, weightFactor };
  herd.push(animal);
  return animal;
};

export const moveToPasture = (
  farm: DemoFarm,
  day: number,
  pasture: PastureName,
  animals: number[],
  purposeId: number,
) => {
  const { ranch, recorder, dates, pastureIds, staff } = farm;
  recorder.record('pasture-movement', day, staff.milker, {
    pastureId: pastureIds[pasture],
    movementDate: dates.utc(day, 14),
    animals,
    activityContactId: staff.milker,
    activityPurposeId: purposeId,
    previousPastures: animals.map((animalId) => ({
      id: ranch.getOrThrow('animal', animalId).pastureId || null,
      animalId,
    })),
  });
};

export const moveToCattleGroup = (
  { ranch, recorder, dates, groupIds, staff }: DemoFarm,
  day: number,
  group: DemoCattleGroupName,
  animals: number[],
) =>
  recorder.record('group-movement', day, staff.manager, {
    groupId: groupIds[group],
    movementDate: dates.utc(day, 13),
    animals,
    activityContactId: staff.manager,
    activityPurposeId: null,
    previousGroups: animals.map((animalId) => ({
      id: ranch.getOrThrow('animal', animalId).cattleGroupIds[0] ?? null,
      animalId,
    })),
  });
