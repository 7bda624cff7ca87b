import { withAnimalDefaults } from '../ranch/animal';
import type { RanchStore } from '../store/ranchStore';
import type { Animal } from '../store/records';
import type { ActivityRecorder } from './activityRecorder';
import {
  BREEDS,
  type Breed,
  type earTagGenerator,
  OWNERSHIP_RAISED,
  weightAtAge,
} from './breedsAndEarTags';
import type { DemoCalendar } from './calendar';
import type { PastureName } from './pastures';
import type { SeededRandom } from './seededRandom';

export const DEMO_GROUPS = ['Milking Herd', 'Dry Cows', 'Heifers', 'Calves', 'Bulls'] as const;
export type GroupName = (typeof DEMO_GROUPS)[number];

export interface Sire {
  id: number;
  breed: Breed;
}

/**
 * State of an animal, which determines what is recorded for it next. All days are counted from
 * today.
 */
export interface DemoAnimal {
  id: number;
  breed: Breed;
  isFemale: boolean;
  born: number;
  /** Weight in relation to the average of the breed: 1.05 is 5 % heavier. */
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
  dates: DemoCalendar;
  random: SeededRandom;
  nextEarTag: ReturnType<typeof earTagGenerator>;
  pastureIds: Record<PastureName, number>;
  groupIds: Record<GroupName, number>;
  /** User ids of the people who work on the ranch. */
  staff: { owner: number; manager: number; milker: number };
  herd: DemoAnimal[];
  /** `bull` lives on the ranch. Of the other sires only semen was bought. */
  sires: { bull: Sire; bySemen: Sire[] };
}

/** Returns a sire of the same breed in nine of ten cases, else any sire. */
export const chooseSire = (breed: Breed, sires: Sire[], random: SeededRandom) => {
  const sameBreed = sires.filter((sire) => sire.breed === breed);
  return random.pickOne(sameBreed.length > 0 && random.happens(0.9) ? sameBreed : sires);
};

export const animalsOnRanch = ({ herd }: DemoFarm) => herd.filter(({ isGone }) => !isGone);

export const isPregnant = ({ dueOn }: DemoAnimal) => dueOn !== undefined;

export const animalIds = (animals: DemoAnimal[]) => animals.map(({ id }) => id);

export const weightOnDay = (day: number, { breed, born, weightFactor }: DemoAnimal) =>
  weightAtAge(breed, day - born, weightFactor);

/** Adds an animal to the records of the ranch and to `herd`. */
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
    withAnimalDefaults({
      ...nextEarTag(dates.year(state.born), state.isFemale),
      breedId: BREEDS[state.breed].id,
      birthDate: dates.utc(state.born, 12),
      birthWeight: Math.round(BREEDS[state.breed].birthWeight * weightFactor),
      animalOwnershipTypeId: OWNERSHIP_RAISED,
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

export const moveToGroup = (
  { ranch, recorder, dates, groupIds, staff }: DemoFarm,
  day: number,
  group: GroupName,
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
