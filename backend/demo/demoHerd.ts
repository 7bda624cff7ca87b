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

/** One animal's life as far as the next thing to do with it depends on it; days are counted from today. */
export interface DemoAnimal {
  id: number;
  breed: Breed;
  isFemale: boolean;
  born: number;
  /** How heavy it is for its breed and age. */
  build: number;
  isWeaned?: boolean;
  isCastrated?: boolean;
  isYearling?: boolean;
  hasCalved?: boolean;
  isDry?: boolean;
  isGone?: boolean;
  calvedOn?: number;
  bredOn?: number | undefined;
  sire?: Sire;
  dueOn?: number | undefined;
}

/** Everything that the work of a day needs. */
export interface DemoFarm {
  ranch: RanchStore;
  recorder: ActivityRecorder;
  dates: DemoCalendar;
  random: SeededRandom;
  tag: ReturnType<typeof earTagGenerator>;
  fields: Record<PastureName, number>;
  groups: Record<GroupName, number>;
  staff: { owner: number; manager: number; milker: number };
  herd: DemoAnimal[];
  /** Known by their semen only, but for the bull on the ranch. */
  sires: { bull: Sire; bySemen: Sire[] };
}

/** Breeds are kept pure, but for an accident now and then. */
export const chooseSire = (breed: Breed, sires: Sire[], random: SeededRandom) => {
  const alike = sires.filter((sire) => sire.breed === breed);
  return random.pickOne(alike.length > 0 && random.happens(0.9) ? alike : sires);
};

export const animalsOnRanch = ({ herd }: DemoFarm) => herd.filter(({ isGone }) => !isGone);

export const isPregnant = ({ dueOn }: DemoAnimal) => dueOn !== undefined;

export const animalIds = (lives: DemoAnimal[]) => lives.map(({ id }) => id);

export const weightOnDay = (day: number, { breed, born, build }: DemoAnimal) =>
  weightAtAge(breed, day - born, build);

/** A newborn, bought or founding animal joins the herd. */
export const addToHerd = (
  {
    ranch,
    dates,
    random,
    tag,
    herd,
  }: Pick<DemoFarm, 'ranch' | 'dates' | 'random' | 'tag' | 'herd'>,
  life: Omit<DemoAnimal, 'id' | 'build'>,
  known: Partial<Animal>,
): DemoAnimal => {
  const build = random.between(0.93, 1.07);
  const { id } = ranch.add(
    'animal',
    withAnimalDefaults({
      ...tag(dates.year(life.born), life.isFemale),
      breedId: BREEDS[life.breed].id,
      birthDate: dates.utc(life.born, 12),
      birthWeight: Math.round(BREEDS[life.breed].birth * build),
      animalOwnershipTypeId: OWNERSHIP_RAISED,
      ownersName: 'Sam Miller',
      ...known,
    }),
  );
  const one = { ...life, id, build };
  herd.push(one);
  return one;
};

export const moveToPasture = (
  farm: DemoFarm,
  day: number,
  field: PastureName,
  animals: number[],
  purpose: number,
) => {
  const { ranch, recorder, dates, fields, staff } = farm;
  recorder.record('pasture-movement', day, staff.milker, {
    pastureId: fields[field],
    movementDate: dates.utc(day, 14),
    animals,
    activityContactId: staff.milker,
    activityPurposeId: purpose,
    previousPastures: animals.map((animalId) => ({
      id: ranch.getOrThrow('animal', animalId).pastureId || null,
      animalId,
    })),
  });
};

export const moveToGroup = (
  { ranch, recorder, dates, groups, staff }: DemoFarm,
  day: number,
  group: GroupName,
  animals: number[],
) =>
  recorder.record('group-movement', day, staff.manager, {
    groupId: groups[group],
    movementDate: dates.utc(day, 13),
    animals,
    activityContactId: staff.manager,
    activityPurposeId: null,
    previousGroups: animals.map((animalId) => ({
      id: ranch.getOrThrow('animal', animalId).cattleGroupIds[0] ?? null,
      animalId,
    })),
  });
