import type { ListKind } from './serverChoiceListNames';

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
