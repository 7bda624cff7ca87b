import type { Translate, TranslationKey } from '@/localization/translationKey';
import type { ActivityRoute } from './activityRoutes';

/**
 * The categories on the screen where users choose an activity, in the order of display, each with
 * the translation key of its label.
 */
export const activityCategories = {
  all: 'ALL',
  health: 'HEALTH_AND_TREATMENT',
  lifecycle: 'ANIMAL_LIFECYCLE_MANAGEMENT',
  breeding: 'BREEDING_PRODUCTION',
  movement: 'MOVEMENT_AND_LOCATION_MANAGEMENT',
  records: 'SALES_AND_RECORDS',
} as const satisfies Record<string, TranslationKey>;

export type ActivityCategory = keyof typeof activityCategories;

type SuccessMessagePrefix<Key = TranslationKey> =
  Key extends `${infer Prefix}_ACTIVITIES_PERFORM_SUCCESS_MESSAGE` ? Prefix : never;

interface KindDefinition {
  /** Server id of the activity type. Tasks contain this id in `taskTypeDesc`. */
  id: number;
  /**
   * English name that the app stores with a recorded activity. Activity kinds with `storedNameKey`
   * store the name in the user's language instead.
   */
  name: string;
  storedNameKey?: TranslationKey;
  /**
   * Name of the activity kind in analytics events. The default is the English name followed by
   * "Activity".
   */
  analyticsName?: string;
  /** Name of the screen that records this activity. The server sends this name as `activityKey`. */
  route: ActivityRoute;
  /** Translation key of the name that lists of activity kinds show. */
  titleKey: TranslationKey;
  /** Translation key of the name that the history of an animal or pasture shows. */
  nameKey: TranslationKey;
  /**
   * Key of the form that the server defines for this activity. Missing if the form is part of the
   * app.
   */
  formKey?: string;
  /** Start of the names of the Redux actions that save this activity. */
  actionStem: string;
  /** Start of the translation keys of the messages that appear after this activity was saved. */
  successStem: SuccessMessagePrefix;
  categories: readonly ActivityCategory[];
}

/**
 * Definition of an activity kind in which only ids and keys have literal types. Translation keys
 * are plain `TranslationKey`s, so that the compiler reports a misspelled key at its own line.
 */
type TypedKind<Kind> = KindDefinition &
  Pick<Kind, Extract<'id' | 'actionStem' | 'formKey', keyof Kind>>;

/**
 * Adds two properties to each activity kind: `kind`, which is its key in `kinds`, and a default
 * `analyticsName`.
 */
const completeDefinitions = <
  Kinds extends Record<string, Pick<KindDefinition, 'id' | 'name' | 'actionStem'>>,
>(
  kinds: Kinds,
) =>
  Object.fromEntries(
    Object.entries(kinds).map(([kind, definition]) => [
      kind,
      { kind, analyticsName: `${definition.name} Activity`, ...definition },
    ]),
  ) as { [Kind in keyof Kinds]: TypedKind<Kinds[Kind]> & { kind: Kind; analyticsName: string } };

/** All activity kinds, in the order in which lists show them. */
const definitions = {
  pastureMovement: {
    id: 1,
    name: 'Pasture Movement',
    route: 'PastureMovement',
    titleKey: 'PASTURE_MOVEMENT',
    nameKey: 'PASTURE_MOVEMENT_ACTIVITY',
    actionStem: 'ADD_PASTURE_ACTIVITY',
    successStem: 'PASTURE',
    categories: ['all', 'movement'],
  },
  treatment: {
    id: 2,
    name: 'New Treatment',
    route: 'Treatment',
    titleKey: 'NEW_TREATMENT',
    nameKey: 'NEW_TREATMENT_ACTIVITY',
    formKey: 'TreatmentActivityForm',
    actionStem: 'ADD_TREATMENT_ACTIVITY',
    successStem: 'TREATMENT',
    categories: ['all', 'health'],
  },
  weightMeasurement: {
    id: 3,
    name: 'Weight Measurement',
    analyticsName: 'Weight Measuerment Activity',
    route: 'WeightMeasurement',
    titleKey: 'WEIGHT_MANAGEMENT',
    nameKey: 'WEIGHT_MEASUREMENT_ACTIVITY',
    actionStem: 'ADD_WEIGHT_ACTIVITY',
    successStem: 'WEIGHT',
    categories: ['all', 'records'],
  },
  sale: {
    id: 4,
    name: 'Sale',
    route: 'Sale',
    titleKey: 'SALE',
    nameKey: 'SALE',
    actionStem: 'ADD_SALE_ACTIVITY',
    storedNameKey: 'SALE',
    successStem: 'SALE',
    categories: ['all', 'records'],
  },
  groupMovement: {
    id: 21,
    name: 'Group Movement',
    route: 'GroupMovement',
    titleKey: 'GROUP_MOVEMENT',
    nameKey: 'GROUP_MOVEMENT',
    actionStem: 'ADD_GROUP_ACTIVITY',
    successStem: 'GROUP_MOVEMENT',
    categories: ['all', 'movement'],
  },
  castration: {
    id: 8,
    name: 'Castration',
    route: 'Castration',
    titleKey: 'CASTRATION',
    nameKey: 'CASTRATION_ACTIVITY',
    actionStem: 'ADD_CASTRATION_ACTIVITY',
    successStem: 'CASTRATION',
    categories: ['all', 'health'],
  },
  weaning: {
    id: 9,
    name: 'Weaning',
    route: 'Weaning',
    titleKey: 'WEANING',
    nameKey: 'WEANING',
    actionStem: 'ADD_WEANING_ACTIVITY',
    successStem: 'WEANING',
    categories: ['all', 'lifecycle'],
  },
  yearling: {
    id: 13,
    name: 'Yearling',
    route: 'Yearling',
    titleKey: 'YEARLING',
    nameKey: 'YEARLING',
    actionStem: 'ADD_YEARLING_ACTIVITY',
    successStem: 'YEARLING',
    categories: ['all', 'lifecycle'],
  },
  breeding: {
    id: 10,
    name: 'Breeding',
    route: 'Breeding',
    titleKey: 'BREEDING',
    nameKey: 'BREEDING',
    actionStem: 'ADD_BREEDING_ACTIVITY',
    successStem: 'BREEDING',
    categories: ['all', 'breeding'],
  },
  pregnancyCheck: {
    id: 11,
    name: 'Pregnancy Check',
    route: 'PregnancyCheck',
    titleKey: 'PREGNANCY_CHECK',
    nameKey: 'PREGNANCY_CHECK_ACTIVITY',
    actionStem: 'ADD_PREGNANCY_CHECK_ACTIVITY',
    successStem: 'PREGNANCY',
    categories: ['all', 'health', 'breeding'],
  },
  calving: {
    id: 12,
    name: 'Calving',
    route: 'Calving',
    titleKey: 'CALVING',
    nameKey: 'CALVING',
    actionStem: 'ADD_CALVING_ACTIVITY',
    successStem: 'CALVING',
    categories: ['all', 'lifecycle', 'breeding'],
  },
  deadAnimal: {
    id: 14,
    name: 'Dead Animal Record',
    route: 'DeadRecord',
    titleKey: 'DEAD_ANIMAL_RECORD',
    nameKey: 'DEAD_ANIMAL_RECORD_ACTIVITY',
    actionStem: 'ADD_DEAD_ANIMAL_ACTIVITY',
    successStem: 'DEAD_ANIMAL',
    categories: ['all', 'records'],
  },
  promoteToBull: {
    id: 16,
    name: 'Promote To Bull',
    route: 'PromoteToBull',
    titleKey: 'PROMOTE_TO_BULL',
    nameKey: 'PROMOTE_TO_BULL',
    actionStem: 'PROMOTE_TO_BULL_ACTIVITY',
    successStem: 'PROMOTE_TO_BULL',
    categories: ['all', 'lifecycle'],
  },
  promoteToCow: {
    id: 17,
    name: 'Promote To Cow',
    route: 'PromoteToCow',
    titleKey: 'PROMOTE_TO_COW',
    nameKey: 'PROMOTE_TO_COW',
    actionStem: 'PROMOTE_TO_COW_ACTIVITY',
    successStem: 'PROMOTE_TO_COW',
    categories: ['all', 'lifecycle'],
  },
  pastureMaintenance: {
    id: 19,
    name: 'Pasture Maintenance',
    route: 'PastureMaintenance',
    titleKey: 'PASTURE_MAINTENANCE',
    nameKey: 'PASTURE_MAINTENANCE',
    actionStem: 'PASTURE_MAINTENANCE_ACTIVITY',
    storedNameKey: 'MAINTENANCE_ACTIVITY',
    successStem: 'PASTURE_MAINTENANCE',
    categories: ['all', 'movement'],
  },
  breedingSoundnessExam: {
    id: 23,
    name: 'Breeding Soundness Exam',
    route: 'BreedingSoundnessExam',
    titleKey: 'BREEDING_SOUNDNESS_EXAM',
    nameKey: 'BREEDING_SOUNDNESS_EXAM',
    formKey: 'BreedingSoundnessExam',
    actionStem: 'ADD_BREEDING_SOUNDNESS_EXAM_ACTIVITY',
    storedNameKey: 'BREEDING_SOUNDNESS_EXAM',
    successStem: 'BREEDING_SOUNDNESS_EXAM',
    categories: ['all', 'health'],
  },
  recordHeat: {
    id: 22,
    name: 'Record Heat',
    route: 'RecordHeat',
    titleKey: 'RECORD_HEAT',
    nameKey: 'RECORD_HEAT',
    formKey: 'RecordHeatActivityForm',
    actionStem: 'ADD_RECORD_HEAT_ACTIVITY',
    storedNameKey: 'RECORD_HEAT',
    successStem: 'RECORD_HEAT',
    categories: ['all', 'health', 'breeding'],
  },
  milkingSession: {
    id: 25,
    name: 'Milking Session',
    route: 'MilkingSession',
    titleKey: 'MILKING_ACTIVITY',
    nameKey: 'MILKING_ACTIVITY',
    formKey: 'MilkingSessionActivityForm',
    actionStem: 'ADD_MILKING_ACTIVITY',
    storedNameKey: 'MILKING_ACTIVITY',
    successStem: 'MILKING',
    categories: ['all'],
  },
  withdrawal: {
    id: 27,
    name: 'Withdrawal',
    route: 'Withdrawal',
    titleKey: 'WITHDRAWAL_ACTIVITY',
    nameKey: 'WITHDRAWAL_ACTIVITY',
    formKey: 'WithdrawalActivityForm',
    actionStem: 'ADD_WITHDRAWAL_ACTIVITY',
    storedNameKey: 'WITHDRAWAL_ACTIVITY',
    successStem: 'WITHDRAWAL',
    categories: [],
  },
  vaccination: {
    id: 28,
    name: 'Vaccination',
    route: 'Vaccination',
    titleKey: 'VACCINATION_ACTIVITY',
    nameKey: 'VACCINATION_ACTIVITY',
    formKey: 'VaccinationActivityForm',
    actionStem: 'ADD_VACCINATION_ACTIVITY',
    storedNameKey: 'VACCINATION_ACTIVITY',
    successStem: 'VACCINATION',
    categories: ['all'],
  },
  bodyConditionScore: {
    id: 29,
    name: 'Body Condition Score',
    analyticsName: 'Body Condition Score',
    route: 'BodyConditionScore',
    titleKey: 'BODY_CONDITION_SCORE_ACTIVITY',
    nameKey: 'BODY_CONDITION_SCORE_ACTIVITY',
    formKey: 'BodyConditionScoreActivityForm',
    actionStem: 'ADD_BODY_CONDITION_SCORE_ACTIVITY',
    storedNameKey: 'BODY_CONDITION_SCORE_ACTIVITY',
    successStem: 'BODY_CONDITION_SCORE',
    categories: ['all'],
  },
  milkEvaluation: {
    id: 30,
    name: 'Milk Evaluation',
    route: 'MilkEvaluation',
    titleKey: 'MILK_EVALUATION_ACTIVITY',
    nameKey: 'MILK_EVALUATION_ACTIVITY',
    formKey: 'MilkEvaluationActivityForm',
    actionStem: 'ADD_MILK_EVALUATION_ACTIVITY',
    storedNameKey: 'MILK_EVALUATION_ACTIVITY',
    successStem: 'MILK_EVALUATION',
    categories: ['all'],
  },
  semenCollection: {
    id: 24,
    name: 'Semen Collection',
    route: 'SemenCollection',
    titleKey: 'SEMEN_COLLECTION',
    nameKey: 'SEMEN_COLLECTION',
    formKey: 'SemenCollectionActivityForm',
    actionStem: 'ADD_SEMEN_COLLECTION_ACTIVITY',
    storedNameKey: 'SEMEN_COLLECTION',
    successStem: 'SEMEN_COLLECTION',
    categories: ['all', 'health', 'breeding'],
  },
  feeding: {
    id: 26,
    name: 'Feeding',
    route: 'Feeding',
    titleKey: 'FEEDING',
    nameKey: 'FEEDING',
    formKey: 'FeedingActivityForm',
    actionStem: 'ADD_FEEDING_ACTIVITY',
    storedNameKey: 'FEEDING',
    successStem: 'FEEDING',
    categories: ['all', 'records'],
  },
  observation: {
    id: 31,
    name: 'Observation',
    route: 'Observation',
    titleKey: 'OBSERVATION',
    nameKey: 'OBSERVATION_ACTIVITY',
    formKey: 'ObservationActivityForm',
    actionStem: 'ADD_OBSERVATION_ACTIVITY',
    storedNameKey: 'OBSERVATION',
    successStem: 'OBSERVATION',
    categories: ['health'],
  },
  replacementHeifer: {
    id: 32,
    name: 'Replacement Heifer',
    route: 'PromoteToReplacementHeifer',
    titleKey: 'REPLACEMENT_HEIFER',
    nameKey: 'PROMOTE_TO_REPLACEMENT_HEIFER',
    formKey: 'PromoteToReplacementHeiferActivityForm',
    actionStem: 'ADD_REPLACEMENT_HEIFER_ACTIVITY',
    storedNameKey: 'REPLACEMENT_HEIFER',
    successStem: 'REPLACEMENT_HEIFER',
    categories: ['all', 'lifecycle'],
  },
} as const satisfies Record<string, KindDefinition>;

export const activityKinds = completeDefinitions(definitions);

export type ActivityKind = keyof typeof activityKinds;
export type ActivityTypeId = (typeof activityKinds)[ActivityKind]['id'];
export type ActivityDescription = KindDefinition & { kind: ActivityKind; analyticsName: string };

/** Server ids of the activity types by activity kind, for example `ACTIVITY_TYPE_ID.calving`. */
export const ACTIVITY_TYPE_ID = Object.fromEntries(
  Object.entries(activityKinds).map(([kind, { id }]) => [kind, id]),
) as { [Kind in ActivityKind]: (typeof activityKinds)[Kind]['id'] };

/** Returns all activity kinds as a list. */
export const getAllActivityKinds = (): ActivityDescription[] => Object.values(activityKinds);

/** Finds an activity kind by its server id, given as a number or as text. */
export const findActivityKindById = (id: number | string | null | undefined) =>
  getAllActivityKinds().find((activity) => activity.id === Number(id));

/** Finds an activity kind by the `activityKey` that the server sends. */
export const findActivityKindByKey = (key: string | null | undefined) =>
  getAllActivityKinds().find(({ route }) => route === key);

/**
 * Returns the activity kind for a server id. The app treats types that it does not know like
 * treatments, because the server may add types later.
 */
export const getActivityKindOrTreatment = (id: number | string | null | undefined): ActivityKind =>
  findActivityKindById(id)?.kind ?? 'treatment';

interface ActivityTypeRow {
  sv_id: number | null;
  formKey: string | null;
  isHidden: boolean;
}

/**
 * Returns whether a category contains an activity type. Types that the app does not know are only
 * in the category "all", and only if the server has a form for them.
 */
export function isTypeInCategory(
  { sv_id, formKey, isHidden }: ActivityTypeRow,
  category: ActivityCategory,
) {
  const activity = findActivityKindById(sv_id);
  if (activity) return activity.categories.includes(category);
  return category === 'all' && Boolean(formKey) && !isHidden;
}

/** Returns the name that the app stores with a new activity. */
export const getActivityNameToStore = (
  { name, storedNameKey }: Pick<ActivityDescription, 'name' | 'storedNameKey'>,
  t: Translate,
) => (storedNameKey ? t(storedNameKey) : name);

/**
 * Returns the translation key of the message that an activity was saved for `count` animals or
 * pastures.
 */
export const getActivitySavedMessageKey = (
  { successStem }: Pick<ActivityDescription, 'successStem'>,
  count: number,
): TranslationKey =>
  `${successStem}_${count > 1 ? 'ACTIVITIES' : 'ACTIVITY'}_PERFORM_SUCCESS_MESSAGE`;
