/**
 * Names of the lists of choices that the server provides, such as breeds. The app uses each name in
 * requests, as `entityType` in the database, and as key in the Redux store. The app always
 * requests them in this order.
 */
export const COMMON_ENUMS = [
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
] as const;

export type ListKind = (typeof COMMON_ENUMS)[number];

/**
 * The lists of choices, such as breeds, that users can edit, in the order in which the app shows
 * them.
 */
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
