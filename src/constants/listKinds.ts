/**
 * The kinds of lists that the back end serves. One name is at once a value's `entityType` in the
 * database, its list in the store and the kind the back end is asked for, always in this order.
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

/** Only some forms ask for these, and read them from the database themselves. */
const readWhenOpened: readonly ListKind[] = [
  'SeverityStatus',
  'BreedingSoundnessExamResults',
  'ActivityEstrusDetection',
  'ActivityVaccine',
];

/** The lists that the store is filled with from the database. */
export const GENERAL_ENUM = COMMON_ENUMS.filter((kind) => !readWhenOpened.includes(kind));
