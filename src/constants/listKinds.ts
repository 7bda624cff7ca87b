/**
 * The lists that the server provides, always requested in this order. Each name is used for the
 * request, as `entityType` in the database, and as key in the Redux store.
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

/** The lists that users can edit, in the order of the configuration screen. */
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

/** Lists that only a few forms need. They read them from the database. */
const readByForms: readonly ListKind[] = [
  'SeverityStatus',
  'BreedingSoundnessExamResults',
  'ActivityEstrusDetection',
  'ActivityVaccine',
];

/** The lists that are loaded from the database into the Redux store. */
export const GENERAL_ENUM = COMMON_ENUMS.filter((kind) => !readByForms.includes(kind));
