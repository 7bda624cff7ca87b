import { keysOf } from '@/utils/keysOf';

/**
 * The kinds of lists that the back end serves. One name is at once a value's `entityType` in the
 * database, its list in the store and the kind the back end is asked for, always in this order.
 */
export const COMMON_ENUMS = /* @__PURE__ */ keysOf(
  'TaskType',
  'TaskEventDuration',
  'TaskEventReminder',
  'ActivityMedication',
  'ActivityPurpose',
  'ActivityDiagnosis',
  'DeathCause',
  'SemenContainer',
  'ActivityBehaviorIndicatingHeat',
  'ActivityFeedType',
  'ActivityFeedingMethod',
  'ObservationType',
  'BreedingSoundnessExamFinding',
  'SeverityStatus',
  'BreedingSoundnessExamResults',
  'ActivityEstrusDetection',
  'FinanceVendor',
  'FinanceCustomer',
  'ActivityVaccine',
  'AnimalType',
  'AnimalGender',
  'AnimalStatus',
  'AnimalConceptionType',
  'Breed',
  'BreedStatus',
  'WeaningStatus',
  'ActivityCastrationType',
  'ActivityTreatmentLocation',
  'ActivityRoute',
  'ActivityContact',
  'BloodTest',
  'UdderScore',
  'BirthingEase',
);

export type ListKind = keyof typeof COMMON_ENUMS;

/** The lists whose values users add, rename and delete, as the configuration screen shows them. */
export const ENUM_VALUES_ARRAY = [
  'ActivityPurpose',
  'ActivityMedication',
  'ActivityDiagnosis',
  'DeathCause',
  'SemenContainer',
  'ActivityBehaviorIndicatingHeat',
  'ActivityFeedType',
  'ActivityFeedingMethod',
  'ObservationType',
  'BreedingSoundnessExamFinding',
  'FinanceVendor',
  'FinanceCustomer',
  'Breed',
] as const satisfies readonly ListKind[];

export type EditableListKind = (typeof ENUM_VALUES_ARRAY)[number];

/** The lists that the store is filled with from the database. */
export const GENERAL_ENUM = [
  'AnimalType',
  'AnimalGender',
  'AnimalStatus',
  'AnimalConceptionType',
  'Breed',
  'BreedStatus',
  'WeaningStatus',
  'ActivityCastrationType',
  'ActivityTreatmentLocation',
  'ActivityRoute',
  'ActivityContact',
  'FinanceVendor',
  'FinanceCustomer',
  'BloodTest',
  'ActivityPurpose',
  'ActivityMedication',
  'ActivityDiagnosis',
  'DeathCause',
  'SemenContainer',
  'ActivityBehaviorIndicatingHeat',
  'ActivityFeedType',
  'ActivityFeedingMethod',
  'ObservationType',
  'BreedingSoundnessExamFinding',
  'UdderScore',
  'BirthingEase',
  'TaskType',
  'TaskEventDuration',
  'TaskEventReminder',
] as const satisfies readonly ListKind[];
