import {
  type ActivityKind,
  findActivityKindById,
  getActivityKindOrTreatment,
} from '@/constants/activityKinds';
import { animalTypeIds, breedStatusIds, genderIds, statusIds } from '@/constants/animals';
import type { Translate, TranslationKey } from '@/localization/translationKey';
import type { AnimalFilters } from '@/store/defaultListFilters';
import type { Animal } from '@/store/recordTypes';
import { isBull, isCalf, isFemale } from '../animals/animalTraits';
import { getBreedingsOfAnimal } from './readActivityHistory';

type Rule = (animal: Animal) => boolean;

const { Active, Reference } = statusIds;
const { Bull, Cow, Calf, replacementHeifer } = animalTypeIds;
const { BullCalf, Heifer } = genderIds;
const { Open, Exposed, Pregnant } = breedStatusIds;

const isActive: Rule = ({ animalStatusId }) => animalStatusId === Active;
const isActiveOrReference: Rule = ({ animalStatusId }) =>
  animalStatusId === Active || animalStatusId === Reference;
const isBullCalf: Rule = (animal) => isCalf(animal) && animal.animalGenderId === BullCalf;
const isHeiferCalf: Rule = (animal) => isCalf(animal) && animal.animalGenderId === Heifer;
const isActiveFemale: Rule = (animal) => isActive(animal) && isFemale(animal);
const hasBreedStatus =
  (...breedStatus: number[]): Rule =>
  (animal) =>
    isActiveFemale(animal) && breedStatus.includes(animal.breedStatusId ?? 0);
const canBeCastrated: Rule = (animal) => isBull(animal) || isBullCalf(animal);
const isBullOrBullCalf: Rule = (animal) => isBull(animal) || animal.animalGenderId === BullCalf;

interface Eligibility {
  /**
   * Returns whether the activity can be recorded for an animal. For other animals, the user sees a
   * warning.
   */
  rule: Rule;
  /**
   * A message that is shown instead of the warning about ineligible animals. The user then can't
   * continue with these animals.
   */
  refusal?: TranslationKey;
  /**
   * Returns whether the animal list shows an animal as eligible. Without `listRule`, the animal
   * list uses `rule`.
   */
  listRule?: Rule;
  /**
   * Returns whether the activity is possible for an animal at all. Only needed if the activity changes
   * the animal's record in a way that would be wrong for some animals: a castration makes every animal
   * a steer, even a heifer.
   */
  isPossible?: Rule;
  /** True if the app also reports ineligible animals when the user plans the activity for later. */
  isCheckedWhenPlanned?: true;
  /** True if the user is not asked whether to record the activity now or to plan it for later. */
  isUnplanned?: true;
  /** Initial filters of the animal list in which the user selects animals for the activity. */
  listFilters: Partial<AnimalFilters>;
}

const active = { STATUS: [Active] };
const females = { ...active, TYPE: [Cow, replacementHeifer, Calf], SEX: [Heifer] };
const activeAnimals = (ACTIVITY_TABLE_NAME: string, more: Partial<AnimalFilters> = active) =>
  ({ rule: isActive, listFilters: { ...more, ACTIVITY_TABLE_NAME } }) satisfies Eligibility;
/**
 * Returns the rules for an activity that can be recorded for every animal. The animal list still
 * highlights sold, dead and other inactive animals.
 */
const allAnimals = (ACTIVITY_TABLE_NAME: string, more?: Partial<AnimalFilters>) => ({
  ...activeAnimals(ACTIVITY_TABLE_NAME, more),
  rule: () => true,
  listRule: isActive,
});

const eligibility: Partial<Record<ActivityKind, Eligibility>> = {
  pastureMovement: { ...activeAnimals('pastureMovement'), isCheckedWhenPlanned: true },
  // For group movements, the animal list shows the date of the last pasture movement.
  groupMovement: { ...activeAnimals('pastureMovement'), isCheckedWhenPlanned: true },
  treatment: { ...activeAnimals('newTreatment'), isCheckedWhenPlanned: true },
  weightMeasurement: { ...activeAnimals('weightMeasurementAcitvity'), isCheckedWhenPlanned: true },
  sale: { ...activeAnimals('saleManagementActivity'), isCheckedWhenPlanned: true },
  observation: activeAnimals('observationActivity'),
  milkingSession: activeAnimals('milkingSession', { ...active, TYPE: [Cow] }),
  milkEvaluation: allAnimals('milkEvaluation', { ...active, TYPE: [Cow] }),
  feeding: allAnimals('feeding'),
  withdrawal: allAnimals('withdrawal'),
  vaccination: allAnimals('vaccination'),
  bodyConditionScore: allAnimals('bodyConditionScore'),
  breeding: {
    rule: (animal) => isActiveFemale(animal) && animal.breedStatusId !== Pregnant,
    listRule: hasBreedStatus(Open, Exposed),
    isPossible: isFemale,
    isCheckedWhenPlanned: true,
    listFilters: {
      ...females,
      BREEDING_STATUS: [Open, Exposed],
      ACTIVITY_TABLE_NAME: 'breedingMovement',
    },
  },
  pregnancyCheck: {
    rule: hasBreedStatus(Exposed),
    isPossible: isFemale,
    isCheckedWhenPlanned: true,
    listFilters: {
      ...females,
      BREEDING_STATUS: [Exposed],
      ACTIVITY_TABLE_NAME: 'pregnancyCheckMovement',
    },
  },
  calving: {
    rule: hasBreedStatus(Pregnant),
    isCheckedWhenPlanned: true,
    isUnplanned: true,
    listFilters: {
      ...females,
      BREEDING_STATUS: [Pregnant],
      ACTIVITY_TABLE_NAME: 'calvingActivity',
    },
  },
  weaning: {
    rule: (animal) =>
      isActive(animal) && isCalf(animal) && !animal.weaningDate && !animal.weaningWeight,
    isCheckedWhenPlanned: true,
    listFilters: {
      ...active,
      TYPE: [Calf],
      WEANING_STATUS: 2,
      ACTIVITY_TABLE_NAME: 'weaningActivity',
    },
  },
  yearling: {
    rule: (animal) => isActive(animal) && isCalf(animal) && !animal.yearlingDate,
    isCheckedWhenPlanned: true,
    listFilters: { ...active, TYPE: [Calf], ACTIVITY_TABLE_NAME: 'yearlingActivity' },
  },
  castration: {
    rule: (animal) => isActive(animal) && canBeCastrated(animal),
    isPossible: canBeCastrated,
    isCheckedWhenPlanned: true,
    listFilters: {
      ...active,
      TYPE: [Calf],
      SEX: [BullCalf],
      ACTIVITY_TABLE_NAME: 'castrationActivity',
    },
  },
  recordHeat: {
    rule: isActiveFemale,
    listFilters: { ...females, ACTIVITY_TABLE_NAME: 'recordHeat' },
  },
  breedingSoundnessExam: {
    rule: isActiveFemale,
    listFilters: { ...females, ACTIVITY_TABLE_NAME: 'breedingSoundnessExams' },
  },
  semenCollection: {
    rule: (animal) => isActive(animal) && isBullOrBullCalf(animal),
    refusal: 'ERROR_SEMEN_COLLECTION_ACTIVITY',
    isCheckedWhenPlanned: true,
    listFilters: {
      ...active,
      TYPE: [Calf, Bull],
      SEX: [BullCalf],
      ACTIVITY_TABLE_NAME: 'semenCollection',
    },
  },
  deadAnimal: {
    rule: isActiveOrReference,
    refusal: 'ERROR_DEAD_ANIMAL_ACTIVITY',
    listFilters: { ...active, ACTIVITY_TABLE_NAME: 'deadAnimalRecord' },
  },
  promoteToBull: {
    rule: (animal) => isActiveOrReference(animal) && isBullCalf(animal),
    refusal: 'ERROR_PROMOTE_TO_BULL_ACTIVITY',
    // The animal list shows the date of the weaning, so that users see whether a bull calf is old
    // enough for this activity.
    listFilters: {
      ...active,
      TYPE: [Calf],
      SEX: [BullCalf],
      ACTIVITY_TABLE_NAME: 'weaningActivity',
    },
  },
  promoteToCow: {
    rule: (animal) =>
      (isActiveOrReference(animal) && isHeiferCalf(animal)) ||
      animal.animalTypeId === replacementHeifer,
    refusal: 'ERROR_PROMOTE_TO_COW_ACTIVITY',
    listFilters: {
      ...active,
      TYPE: [Calf, replacementHeifer],
      SEX: [Heifer],
      ACTIVITY_TABLE_NAME: 'promoteToCow',
    },
  },
  replacementHeifer: {
    rule: (animal) => isActiveOrReference(animal) && isHeiferCalf(animal),
    refusal: 'ERROR_PROMOTE_TO_REPLACEMENT_HEIFER_ACTIVITY',
    listFilters: {
      ...active,
      TYPE: [Calf],
      SEX: [Heifer],
      ACTIVITY_TABLE_NAME: 'replacementHeiferActivity',
    },
  },
};

/** The server id of an activity type. */
type TypeId = number | null | undefined;

const eligibilityOf = (typeId: TypeId): Eligibility | undefined => {
  const kind = findActivityKindById(typeId)?.kind;
  return kind && eligibility[kind];
};

/**
 * Returns whether the animal list highlights an animal as ineligible while the user selects animals
 * for an activity.
 */
export function isHighlightedAsIneligible(animal: Animal, typeId: TypeId): boolean {
  const { rule, listRule = rule } = eligibilityOf(typeId) ?? {};
  return listRule ? !listRule(animal) : false;
}

/** Returns `false` for example for the castration of a heifer. */
export const isActivityPossible = (animal: Animal, typeId: TypeId): boolean =>
  eligibilityOf(typeId)?.isPossible?.(animal) ?? true;

/**
 * Leaves out the animals for which an activity is not possible, such as the heifers and steers in a
 * pasture whose bull calves are castrated. If it is possible for none of the animals, the user has
 * chosen them on purpose, for example to correct the date of a castration, and none is left out.
 */
export function leaveOutImpossible(animals: Animal[], typeId: TypeId): Animal[] {
  const possible = animals.filter((animal) => isActivityPossible(animal, typeId));
  return possible.length > 0 ? possible : animals;
}

/**
 * Returns the filters with which the animal list shows only animals that are eligible for an
 * activity. For activity types that this version of the app does not know, returns the filters of
 * treatments.
 */
export const getEligibleAnimalFilters = (typeId: TypeId): Partial<AnimalFilters> =>
  (typeId && eligibility[getActivityKindOrTreatment(typeId)]?.listFilters) || {};

/**
 * Returns whether an activity is recorded without asking the user if it should be planned for
 * later.
 */
export const skipsPlanningQuestion = (typeId: TypeId) =>
  eligibilityOf(typeId)?.isUnplanned === true;

/**
 * The reason why an activity can't be recorded for some animals. The user can ignore a warning, but
 * not a refusal.
 */
export type IneligibilityReason = { kind: 'warning' | 'refusal'; text: string };

async function calvingObjection(
  [cow, ...others]: Animal[],
  planned: boolean,
): Promise<{ kind: IneligibilityReason['kind']; key: TranslationKey } | undefined> {
  if (others.length > 0) return { kind: 'refusal', key: 'ERROR_CALVIING_MULTI_SELECTION' };
  if (!cow || !isActiveFemale(cow))
    return planned && !cow ? undefined : { kind: 'refusal', key: 'ERROR_CALVING_ACTIVITY' };
  if (cow.breedStatusId !== Pregnant) return { kind: 'warning', key: 'COW_NOT_PREGNANT' };
  if (planned || (await getBreedingsOfAnimal(cow)).length > 0) return undefined;
  return { kind: 'warning', key: 'CALVING_NO_BREEDING_RECORD' };
}

/**
 * Returns the reason why an activity can't be recorded or planned for these animals, or `undefined`
 * if all of them are eligible.
 */
export async function findIneligibilityReason(
  typeId: TypeId,
  animals: Animal[],
  t: Translate,
  { planned = false } = {},
): Promise<IneligibilityReason | undefined> {
  const kind = findActivityKindById(typeId)?.kind;
  if (kind === 'calving') {
    const objection = await calvingObjection(animals, planned);
    return objection && { kind: objection.kind, text: t(objection.key) };
  }
  const { rule, refusal, isCheckedWhenPlanned } = eligibilityOf(typeId) ?? {};
  if (!rule || (planned && !isCheckedWhenPlanned)) return undefined;
  const ineligible = animals.filter((animal) => !rule(animal));
  const [first] = ineligible;
  if (!first) return undefined;
  if (refusal) return { kind: 'refusal', text: t(refusal) };
  const text =
    animals.length === 1
      ? t('PASTURE_VALIDATION_MESSAGE_ONE').replace('$', first.visualId ?? '')
      : t('PASTURE_VALIDATION_MESSAGE_TWO')
          .replace('$', String(ineligible.length))
          .replace('@', String(animals.length));
  return { kind: 'warning', text };
}
