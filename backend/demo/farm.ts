import { animal } from '../ranch/animal';
import type { Ranch } from '../store/ranch';
import type { Animal } from '../store/records';
import type { Calendar } from './calendar';
import { BREEDS, type Breed, RAISED, type tagger, weightAt } from './cattle';
import type { Diary } from './diary';
import type { FieldName } from './pastures';
import type { Chance } from './random';

export const GROUPS = ['Milking Herd', 'Dry Cows', 'Heifers', 'Calves', 'Bulls'] as const;
export type GroupName = (typeof GROUPS)[number];

export interface Sire {
  id: number;
  breed: Breed;
}

/** One animal's life as far as the next thing to do with it depends on it; days are counted from today. */
export interface Life {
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
export interface Farm {
  ranch: Ranch;
  diary: Diary;
  dates: Calendar;
  luck: Chance;
  tag: ReturnType<typeof tagger>;
  fields: Record<FieldName, number>;
  groups: Record<GroupName, number>;
  staff: { owner: number; manager: number; milker: number };
  herd: Life[];
  /** Known by their semen only, but for the bull on the ranch. */
  sires: { bull: Sire; bySemen: Sire[] };
}

/** Breeds are kept pure, but for an accident now and then. */
export const sireFor = (breed: Breed, sires: Sire[], luck: Chance) => {
  const alike = sires.filter((sire) => sire.breed === breed);
  return luck.one(alike.length > 0 && luck.happens(0.9) ? alike : sires);
};

export const present = ({ herd }: Farm) => herd.filter(({ isGone }) => !isGone);

export const isPregnant = ({ dueOn }: Life) => dueOn !== undefined;

export const idsOf = (lives: Life[]) => lives.map(({ id }) => id);

export const weightOn = (day: number, { breed, born, build }: Life) =>
  weightAt(breed, day - born, build);

/** A newborn, bought or founding animal joins the herd. */
export const enter = (
  { ranch, dates, luck, tag, herd }: Pick<Farm, 'ranch' | 'dates' | 'luck' | 'tag' | 'herd'>,
  life: Omit<Life, 'id' | 'build'>,
  known: Partial<Animal>,
): Life => {
  const build = luck.between(0.93, 1.07);
  const { id } = ranch.add(
    'animal',
    animal({
      ...tag(dates.year(life.born), life.isFemale),
      breedId: BREEDS[life.breed].id,
      birthDate: dates.utc(life.born, 12),
      birthWeight: Math.round(BREEDS[life.breed].birth * build),
      animalOwnershipTypeId: RAISED,
      ownersName: 'Sam Miller',
      ...known,
    }),
  );
  const one = { ...life, id, build };
  herd.push(one);
  return one;
};

export const drive = (
  farm: Farm,
  day: number,
  field: FieldName,
  animals: number[],
  purpose: number,
) => {
  const { ranch, diary, dates, fields, staff } = farm;
  diary.note('pasture-movement', day, staff.milker, {
    pastureId: fields[field],
    movementDate: dates.utc(day, 14),
    animals,
    activityContactId: staff.milker,
    activityPurposeId: purpose,
    previousPastures: animals.map((animalId) => ({
      id: ranch.existing('animal', animalId).pastureId || null,
      animalId,
    })),
  });
};

export const regroup = (
  { ranch, diary, dates, groups, staff }: Farm,
  day: number,
  group: GroupName,
  animals: number[],
) =>
  diary.note('group-movement', day, staff.manager, {
    groupId: groups[group],
    movementDate: dates.utc(day, 13),
    animals,
    activityContactId: staff.manager,
    activityPurposeId: null,
    previousGroups: animals.map((animalId) => ({
      id: ranch.existing('animal', animalId).cattleGroupIds[0] ?? null,
      animalId,
    })),
  });
