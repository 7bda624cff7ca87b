import { type ActivityKind, activityById, toActivityKind } from '@/constants/activities';
import { animalTypeIds, breedStatusIds, genderIds, statusIds } from '@/constants/serverIds';
import type { Translate, TranslationKey } from '@/localization/translationKey';
import type { AnimalFilters } from '@/store/filters';
import type { Animal } from '@/store/rows';
import { isBull, isCalf, isFemale } from '../animals/animalTraits';
import { getBreedingsOfAnimal } from './history';

/** Which animals an activity can be recorded for, kind by kind. */

type Rule = (animal: Animal) => boolean;

const { Active, Reference } = statusIds;
const { Bull, Cow, Calf, replacementHeifer } = animalTypeIds;
const { BullCalf, Heifer } = genderIds;
const { Open, Exposed, Pregnant } = breedStatusIds;

const isActive: Rule = ({ animalStatusId }) => animalStatusId === Active;
const isKept: Rule = ({ animalStatusId }) =>
  animalStatusId === Active || animalStatusId === Reference;
const isBullCalf: Rule = (animal) => isCalf(animal) && animal.animalGenderId === BullCalf;
const isHeiferCalf: Rule = (animal) => isCalf(animal) && animal.animalGenderId === Heifer;
const isBreeder: Rule = (animal) => isActive(animal) && isFemale(animal);
const has =
  (...breedStatus: number[]): Rule =>
  (animal) =>
    isBreeder(animal) && breedStatus.includes(animal.breedStatusId ?? 0);
const isMale: Rule = (animal) => isBull(animal) || animal.animalGenderId === BullCalf;

interface Eligibility {
  /** Who may take it. Others are counted in a warning, unless there is a `refusal`. */
  rule: Rule;
  /** Said where nobody else may take it. */
  refusal?: TranslationKey;
  /** Marks an animal in the list where that is judged otherwise than a selection. */
  marked?: Rule;
  /** Is checked also when the activity is only planned. */
  planned?: true;
  /** Nobody plans it: where nothing speaks against it, it is recorded without a question. */
  sudden?: true;
  /** Whom the herd list offers. */
  offered: Partial<AnimalFilters>;
}

const active = { STATUS: [Active] };
const females = { ...active, TYPE: [Cow, replacementHeifer, Calf], SEX: [Heifer] };
const anybody = (ACTIVITY_TABLE_NAME: string, more: Partial<AnimalFilters> = active) =>
  ({ rule: isActive, offered: { ...more, ACTIVITY_TABLE_NAME } }) satisfies Eligibility;
/** Kinds that can be recorded for every animal; only its mark tells that one isn't active. */
const unchecked = (ACTIVITY_TABLE_NAME: string, more?: Partial<AnimalFilters>) => ({
  ...anybody(ACTIVITY_TABLE_NAME, more),
  rule: () => true,
  marked: isActive,
});

const eligibility: Partial<Record<ActivityKind, Eligibility>> = {
  pastureMovement: { ...anybody('pastureMovement'), planned: true },
  // They show when an animal last came to its place.
  groupMovement: { ...anybody('pastureMovement'), planned: true },
  treatment: { ...anybody('newTreatment'), planned: true },
  weightMeasurement: { ...anybody('weightMeasurementAcitvity'), planned: true },
  sale: { ...anybody('saleManagementActivity'), planned: true },
  observation: anybody('observationActivity'),
  milkingSession: anybody('milkingSession', { ...active, TYPE: [Cow] }),
  milkEvaluation: unchecked('milkEvaluation', { ...active, TYPE: [Cow] }),
  feeding: unchecked('feeding'),
  withdrawal: unchecked('withdrawal'),
  vaccination: unchecked('vaccination'),
  bodyConditionScore: unchecked('bodyConditionScore'),
  breeding: {
    rule: (animal) => isBreeder(animal) && animal.breedStatusId !== Pregnant,
    marked: has(Open, Exposed),
    planned: true,
    offered: {
      ...females,
      BREEDING_STATUS: [Open, Exposed],
      ACTIVITY_TABLE_NAME: 'breedingMovement',
    },
  },
  pregnancyCheck: {
    rule: has(Exposed),
    planned: true,
    offered: {
      ...females,
      BREEDING_STATUS: [Exposed],
      ACTIVITY_TABLE_NAME: 'pregnancyCheckMovement',
    },
  },
  calving: {
    rule: has(Pregnant),
    planned: true,
    sudden: true,
    offered: { ...females, BREEDING_STATUS: [Pregnant], ACTIVITY_TABLE_NAME: 'calvingActivity' },
  },
  weaning: {
    rule: (animal) =>
      isActive(animal) && isCalf(animal) && !animal.weaningDate && !animal.weaningWeight,
    planned: true,
    offered: { ...active, TYPE: [Calf], WEANING_STATUS: 2, ACTIVITY_TABLE_NAME: 'weaningActivity' },
  },
  yearling: {
    rule: (animal) => isActive(animal) && isCalf(animal) && !animal.yearlingDate,
    planned: true,
    offered: { ...active, TYPE: [Calf], ACTIVITY_TABLE_NAME: 'yearlingActivity' },
  },
  castration: {
    rule: (animal) => isActive(animal) && (isBull(animal) || isBullCalf(animal)),
    planned: true,
    offered: {
      ...active,
      TYPE: [Calf],
      SEX: [BullCalf],
      ACTIVITY_TABLE_NAME: 'castrationActivity',
    },
  },
  recordHeat: { rule: isBreeder, offered: { ...females, ACTIVITY_TABLE_NAME: 'recordHeat' } },
  breedingSoundnessExam: {
    rule: isBreeder,
    offered: { ...females, ACTIVITY_TABLE_NAME: 'breedingSoundnessExams' },
  },
  semenCollection: {
    rule: (animal) => isActive(animal) && isMale(animal),
    refusal: 'ERROR_SEMEN_COLLECTION_ACTIVITY',
    planned: true,
    offered: {
      ...active,
      TYPE: [Calf, Bull],
      SEX: [BullCalf],
      ACTIVITY_TABLE_NAME: 'semenCollection',
    },
  },
  deadAnimal: {
    rule: isKept,
    refusal: 'ERROR_DEAD_ANIMAL_ACTIVITY',
    offered: { ...active, ACTIVITY_TABLE_NAME: 'deadAnimalRecord' },
  },
  promoteToBull: {
    rule: (animal) => isKept(animal) && isBullCalf(animal),
    refusal: 'ERROR_PROMOTE_TO_BULL_ACTIVITY',
    // When a bull calf was weaned says whether it is old enough.
    offered: { ...active, TYPE: [Calf], SEX: [BullCalf], ACTIVITY_TABLE_NAME: 'weaningActivity' },
  },
  promoteToCow: {
    rule: (animal) =>
      (isKept(animal) && isHeiferCalf(animal)) || animal.animalTypeId === replacementHeifer,
    refusal: 'ERROR_PROMOTE_TO_COW_ACTIVITY',
    offered: {
      ...active,
      TYPE: [Calf, replacementHeifer],
      SEX: [Heifer],
      ACTIVITY_TABLE_NAME: 'promoteToCow',
    },
  },
  replacementHeifer: {
    rule: (animal) => isKept(animal) && isHeiferCalf(animal),
    refusal: 'ERROR_PROMOTE_TO_REPLACEMENT_HEIFER_ACTIVITY',
    offered: {
      ...active,
      TYPE: [Calf],
      SEX: [Heifer],
      ACTIVITY_TABLE_NAME: 'replacementHeiferActivity',
    },
  },
};

/** By the number that an activity type has at the back end. */
type TypeId = number | null | undefined;

const eligibilityOf = (typeId: TypeId): Eligibility | undefined => {
  const kind = activityById(typeId)?.kind;
  return kind && eligibility[kind];
};

/** Whether the herd list marks an animal, while somebody chooses for such an activity. */
export function isHighlightedAsIneligible(animal: Animal, typeId: TypeId): boolean {
  const { rule, marked = rule } = eligibilityOf(typeId) ?? {};
  return marked ? !marked(animal) : false;
}

/**
 * The filters with which the herd list offers those who may take such an activity. One that the back
 * end has invented since is done to whom a treatment is.
 */
export const getEligibilityFilters = (typeId: TypeId): Partial<AnimalFilters> =>
  (typeId && eligibility[toActivityKind(typeId)]?.offered) || {};

export const skipsPlanningQuestion = (typeId: TypeId) => eligibilityOf(typeId)?.sudden === true;

/** A warning can be overruled, a refusal can't. */
export type Objection = { kind: 'warning' | 'refusal'; text: string };

async function calvingObjection(
  [cow, ...others]: Animal[],
  planned: boolean,
): Promise<{ kind: Objection['kind']; key: TranslationKey } | undefined> {
  if (others.length > 0) return { kind: 'refusal', key: 'ERROR_CALVIING_MULTI_SELECTION' };
  if (!cow || !isBreeder(cow))
    return planned && !cow ? undefined : { kind: 'refusal', key: 'ERROR_CALVING_ACTIVITY' };
  if (cow.breedStatusId !== Pregnant) return { kind: 'warning', key: 'COW_NOT_PREGNANT' };
  if (planned || (await getBreedingsOfAnimal(cow)).length > 0) return undefined;
  return { kind: 'warning', key: 'CALVING_NO_BREEDING_RECORD' };
}

/**
 * What speaks against recording such an activity for these animals, or against planning it. Nothing
 * when all of them may take it.
 */
export async function findObjection(
  typeId: TypeId,
  animals: Animal[],
  t: Translate,
  { planned = false } = {},
): Promise<Objection | undefined> {
  const kind = activityById(typeId)?.kind;
  if (kind === 'calving') {
    const objection = await calvingObjection(animals, planned);
    return objection && { kind: objection.kind, text: t(objection.key) };
  }
  const { rule, refusal, planned: isPlanned } = eligibilityOf(typeId) ?? {};
  if (!rule || (planned && !isPlanned)) return undefined;
  const unfit = animals.filter((animal) => !rule(animal));
  const [first] = unfit;
  if (!first) return undefined;
  if (refusal) return { kind: 'refusal', text: t(refusal) };
  const text =
    animals.length === 1
      ? t('PASTURE_VALIDATION_MESSAGE_ONE').replace('$', first.visualId ?? '')
      : t('PASTURE_VALIDATION_MESSAGE_TWO')
          .replace('$', String(unfit.length))
          .replace('@', String(animals.length));
  return { kind: 'warning', text };
}
