import type { Translate, TranslationKey } from '@/localization/translationKey';
import type { RouteKey } from './routes';

/**
 * The back end's number for each kind of activity; also the task type of the entries it puts into
 * the calendar.
 */
export const ACTIVITY_ID = {
  pastureMovement: 1,
  treatment: 2,
  weightMeasurement: 3,
  sale: 4,
  castration: 8,
  weaning: 9,
  breeding: 10,
  pregnancyCheck: 11,
  calving: 12,
  yearling: 13,
  deadAnimal: 14,
  promoteToBull: 16,
  promoteToCow: 17,
  pastureMaintenance: 19,
  groupMovement: 21,
  recordHeat: 22,
  breedingSoundnessExam: 23,
  semenCollection: 24,
  milkingSession: 25,
  feeding: 26,
  withdrawal: 27,
  vaccination: 28,
  bodyConditionScore: 29,
  milkEvaluation: 30,
  observation: 31,
  replacementHeifer: 32,
} as const;

export type ActivityKind = keyof typeof ACTIVITY_ID;
export type ActivityTypeId = (typeof ACTIVITY_ID)[ActivityKind];

/** The groups by which activities are chosen, in their order, each with the key of its label. */
export const activityCategories = {
  all: 'ALL',
  health: 'HEALTH_AND_TREATMENT',
  lifecycle: 'ANIMAL_LIFECYCLE_MANAGEMENT',
  breeding: 'BREEDING_PRODUCTION',
  movement: 'MOVEMENT_AND_LOCATION_MANAGEMENT',
  records: 'SALES_AND_RECORDS',
} as const satisfies Record<string, TranslationKey>;

export type ActivityCategory = keyof typeof activityCategories;

type SuccessStem<Key = TranslationKey> =
  Key extends `${infer Stem}_ACTIVITIES_PERFORM_SUCCESS_MESSAGE` ? Stem : never;

export interface ActivityDescription {
  id: ActivityTypeId;
  /** Names the screen, and is the `activityKey` of the back end's activity type. */
  route: RouteKey;
  /** Title in lists of kinds. */
  titleKey: TranslationKey;
  /** Name of a recorded activity in histories. */
  nameKey: TranslationKey;
  icon: ActivityKind;
  /** The back end's definition from which the form is drawn. */
  formKey?: string;
  /** Begins the action types that save such an activity. */
  actionStem: string;
  /** Each record keeps its kind's name: one English text, or a key's text of that day. */
  storedName?: string;
  storedNameKey?: TranslationKey;
  analyticsName: string;
  /** Begins the keys of the messages after a save. */
  successStem: SuccessStem;
  categories: readonly ActivityCategory[];
}

/** Everything that depends on the kind of an activity, in the order in which kinds are listed. */
export const activityKinds = {
  pastureMovement: {
    id: 1,
    route: 'PastureMovement',
    titleKey: 'PASTURE_MOVEMENT',
    nameKey: 'PASTURE_MOVEMENT_ACTIVITY',
    icon: 'pastureMovement',
    actionStem: 'ADD_PASTURE_ACTIVITY',
    storedName: 'Pasture Movement',
    analyticsName: 'Pasture Movement Activity',
    successStem: 'PASTURE',
    categories: ['all', 'movement'],
  },
  treatment: {
    id: 2,
    route: 'Treatment',
    titleKey: 'NEW_TREATMENT',
    nameKey: 'NEW_TREATMENT_ACTIVITY',
    icon: 'treatment',
    formKey: 'TreatmentActivityForm',
    actionStem: 'ADD_TREATMENT_ACTIVITY',
    storedName: 'New Treatment',
    analyticsName: 'New Treatment Activity',
    successStem: 'TREATMENT',
    categories: ['all', 'health'],
  },
  weightMeasurement: {
    id: 3,
    route: 'WeightMeasurement',
    titleKey: 'WEIGHT_MANAGEMENT',
    nameKey: 'WEIGHT_MEASUREMENT_ACTIVITY',
    icon: 'weightMeasurement',
    actionStem: 'ADD_WEIGHT_ACTIVITY',
    storedName: 'Weight Measurement',
    analyticsName: 'Weight Measuerment Activity',
    successStem: 'WEIGHT',
    categories: ['all', 'records'],
  },
  sale: {
    id: 4,
    route: 'Sale',
    titleKey: 'SALE',
    nameKey: 'SALE',
    icon: 'sale',
    actionStem: 'ADD_SALE_ACTIVITY',
    storedNameKey: 'SALE',
    analyticsName: 'Sale Activity',
    successStem: 'SALE',
    categories: ['all', 'records'],
  },
  groupMovement: {
    id: 21,
    route: 'GroupMovement',
    titleKey: 'GROUP_MOVEMENT',
    nameKey: 'GROUP_MOVEMENT',
    icon: 'groupMovement',
    actionStem: 'ADD_GROUP_ACTIVITY',
    storedName: 'Group Movement',
    analyticsName: 'Group Movement Activity',
    successStem: 'GROUP_MOVEMENT',
    categories: ['all', 'movement'],
  },
  castration: {
    id: 8,
    route: 'Castration',
    titleKey: 'CASTRATION',
    nameKey: 'CASTRATION_ACTIVITY',
    icon: 'castration',
    actionStem: 'ADD_CASTRATION_ACTIVITY',
    storedName: 'Castration',
    analyticsName: 'Castration Activity',
    successStem: 'CASTRATION',
    categories: ['all', 'health'],
  },
  weaning: {
    id: 9,
    route: 'Weaning',
    titleKey: 'WEANING',
    nameKey: 'WEANING',
    icon: 'weaning',
    actionStem: 'ADD_WEANING_ACTIVITY',
    storedName: 'Weaning',
    analyticsName: 'Weaning Activity',
    successStem: 'WEANING',
    categories: ['all', 'lifecycle'],
  },
  yearling: {
    id: 13,
    route: 'Yearling',
    titleKey: 'YEARLING',
    nameKey: 'YEARLING',
    icon: 'yearling',
    actionStem: 'ADD_YEARLING_ACTIVITY',
    storedName: 'Yearling',
    analyticsName: 'Yearling Activity',
    successStem: 'YEARLING',
    categories: ['all', 'lifecycle'],
  },
  breeding: {
    id: 10,
    route: 'Breeding',
    titleKey: 'BREEDING',
    nameKey: 'BREEDING',
    icon: 'breeding',
    actionStem: 'ADD_BREEDING_ACTIVITY',
    storedName: 'Breeding',
    analyticsName: 'Breeding Activity',
    successStem: 'BREEDING',
    categories: ['all', 'breeding'],
  },
  pregnancyCheck: {
    id: 11,
    route: 'PregnancyCheck',
    titleKey: 'PREGNANCY_CHECK',
    nameKey: 'PREGNANCY_CHECK_ACTIVITY',
    icon: 'pregnancyCheck',
    actionStem: 'ADD_PREGNANCY_CHECK_ACTIVITY',
    storedName: 'Pregnancy Check',
    analyticsName: 'Pregnancy Check Activity',
    successStem: 'PREGNANCY',
    categories: ['all', 'health', 'breeding'],
  },
  calving: {
    id: 12,
    route: 'Calving',
    titleKey: 'CALVING',
    nameKey: 'CALVING',
    icon: 'calving',
    actionStem: 'ADD_CALVING_ACTIVITY',
    storedName: 'Calving',
    analyticsName: 'Calving Activity',
    successStem: 'CALVING',
    categories: ['all', 'lifecycle', 'breeding'],
  },
  deadAnimal: {
    id: 14,
    route: 'DeadRecord',
    titleKey: 'DEAD_ANIMAL_RECORD',
    nameKey: 'DEAD_ANIMAL_RECORD_ACTIVITY',
    icon: 'deadAnimal',
    actionStem: 'ADD_DEAD_ANIMAL_ACTIVITY',
    storedName: 'Dead Animal Record',
    analyticsName: 'Dead Animal Record Activity',
    successStem: 'DEAD_ANIMAL',
    categories: ['all', 'records'],
  },
  promoteToBull: {
    id: 16,
    route: 'PromoteToBull',
    titleKey: 'PROMOTE_TO_BULL',
    nameKey: 'PROMOTE_TO_BULL',
    icon: 'promoteToBull',
    actionStem: 'PROMOTE_TO_BULL_ACTIVITY',
    storedName: 'Promote To Bull',
    analyticsName: 'Promote To Bull Activity',
    successStem: 'PROMOTE_TO_BULL',
    categories: ['all', 'lifecycle'],
  },
  promoteToCow: {
    id: 17,
    route: 'PromoteToCow',
    titleKey: 'PROMOTE_TO_COW',
    nameKey: 'PROMOTE_TO_COW',
    icon: 'promoteToCow',
    actionStem: 'PROMOTE_TO_COW_ACTIVITY',
    storedName: 'Promote To Cow',
    analyticsName: 'Promote To Cow Activity',
    successStem: 'PROMOTE_TO_COW',
    categories: ['all', 'lifecycle'],
  },
  pastureMaintenance: {
    id: 19,
    route: 'PastureMaintenance',
    titleKey: 'PASTURE_MAINTENANCE',
    nameKey: 'PASTURE_MAINTENANCE',
    icon: 'pastureMaintenance',
    actionStem: 'PASTURE_MAINTENANCE_ACTIVITY',
    storedNameKey: 'MAINTENANCE_ACTIVITY',
    analyticsName: 'Pasture Maintenance Activity',
    successStem: 'PASTURE_MAINTENANCE',
    categories: ['all', 'movement'],
  },
  breedingSoundnessExam: {
    id: 23,
    route: 'BreedingSoundnessExam',
    titleKey: 'BREEDING_SOUNDNESS_EXAM',
    nameKey: 'BREEDING_SOUNDNESS_EXAM',
    icon: 'breedingSoundnessExam',
    formKey: 'BreedingSoundnessExam',
    actionStem: 'ADD_BREEDING_SOUNDNESS_EXAM_ACTIVITY',
    storedNameKey: 'BREEDING_SOUNDNESS_EXAM',
    analyticsName: 'Breeding Soundness Exam Activity',
    successStem: 'BREEDING_SOUNDNESS_EXAM',
    categories: ['all', 'health'],
  },
  recordHeat: {
    id: 22,
    route: 'RecordHeat',
    titleKey: 'RECORD_HEAT',
    nameKey: 'RECORD_HEAT',
    icon: 'recordHeat',
    formKey: 'RecordHeatActivityForm',
    actionStem: 'ADD_RECORD_HEAT_ACTIVITY',
    storedNameKey: 'RECORD_HEAT',
    analyticsName: 'Record Heat Activity',
    successStem: 'RECORD_HEAT',
    categories: ['all', 'health', 'breeding'],
  },
  milkingSession: {
    id: 25,
    route: 'MilkingSession',
    titleKey: 'MILKING_ACTIVITY',
    nameKey: 'MILKING_ACTIVITY',
    icon: 'milkingSession',
    formKey: 'MilkingSessionActivityForm',
    actionStem: 'ADD_MILKING_ACTIVITY',
    storedNameKey: 'MILKING_ACTIVITY',
    analyticsName: 'Milking Session Activity',
    successStem: 'MILKING',
    categories: ['all'],
  },
  withdrawal: {
    id: 27,
    route: 'Withdrawal',
    titleKey: 'WITHDRAWAL_ACTIVITY',
    nameKey: 'WITHDRAWAL_ACTIVITY',
    icon: 'withdrawal',
    formKey: 'WithdrawalActivityForm',
    actionStem: 'ADD_WITHDRAWAL_ACTIVITY',
    storedNameKey: 'WITHDRAWAL_ACTIVITY',
    analyticsName: 'Withdrawal Activity',
    successStem: 'WITHDRAWAL',
    categories: [],
  },
  vaccination: {
    id: 28,
    route: 'Vaccination',
    titleKey: 'VACCINATION_ACTIVITY',
    nameKey: 'VACCINATION_ACTIVITY',
    icon: 'vaccination',
    formKey: 'VaccinationActivityForm',
    actionStem: 'ADD_VACCINATION_ACTIVITY',
    storedNameKey: 'VACCINATION_ACTIVITY',
    analyticsName: 'Vaccination Activity',
    successStem: 'VACCINATION',
    categories: ['all'],
  },
  bodyConditionScore: {
    id: 29,
    route: 'BodyConditionScore',
    titleKey: 'BODY_CONDITION_SCORE_ACTIVITY',
    nameKey: 'BODY_CONDITION_SCORE_ACTIVITY',
    icon: 'bodyConditionScore',
    formKey: 'BodyConditionScoreActivityForm',
    actionStem: 'ADD_BODY_CONDITION_SCORE_ACTIVITY',
    storedNameKey: 'BODY_CONDITION_SCORE_ACTIVITY',
    analyticsName: 'Body Condition Score',
    successStem: 'BODY_CONDITION_SCORE',
    categories: ['all'],
  },
  milkEvaluation: {
    id: 30,
    route: 'MilkEvaluation',
    titleKey: 'MILK_EVALUATION_ACTIVITY',
    nameKey: 'MILK_EVALUATION_ACTIVITY',
    icon: 'milkEvaluation',
    formKey: 'MilkEvaluationActivityForm',
    actionStem: 'ADD_MILK_EVALUATION_ACTIVITY',
    storedNameKey: 'MILK_EVALUATION_ACTIVITY',
    analyticsName: 'Milk Evaluation Activity',
    successStem: 'MILK_EVALUATION',
    categories: ['all'],
  },
  semenCollection: {
    id: 24,
    route: 'SemenCollection',
    titleKey: 'SEMEN_COLLECTION',
    nameKey: 'SEMEN_COLLECTION',
    icon: 'semenCollection',
    formKey: 'SemenCollectionActivityForm',
    actionStem: 'ADD_SEMEN_COLLECTION_ACTIVITY',
    storedNameKey: 'SEMEN_COLLECTION',
    analyticsName: 'Semen Collection Activity',
    successStem: 'SEMEN_COLLECTION',
    categories: ['all', 'health', 'breeding'],
  },
  feeding: {
    id: 26,
    route: 'Feeding',
    titleKey: 'FEEDING',
    nameKey: 'FEEDING',
    icon: 'feeding',
    formKey: 'FeedingActivityForm',
    actionStem: 'ADD_FEEDING_ACTIVITY',
    storedNameKey: 'FEEDING',
    analyticsName: 'Feeding Activity',
    successStem: 'FEEDING',
    categories: ['all', 'records'],
  },
  observation: {
    id: 31,
    route: 'Observation',
    titleKey: 'OBSERVATION',
    nameKey: 'OBSERVATION_ACTIVITY',
    icon: 'observation',
    formKey: 'ObservationActivityForm',
    actionStem: 'ADD_OBSERVATION_ACTIVITY',
    storedNameKey: 'OBSERVATION',
    analyticsName: 'Observation Activity',
    successStem: 'OBSERVATION',
    categories: ['health'],
  },
  replacementHeifer: {
    id: 32,
    route: 'PromoteToReplacementHeifer',
    titleKey: 'REPLACEMENT_HEIFER',
    nameKey: 'PROMOTE_TO_REPLACEMENT_HEIFER',
    icon: 'replacementHeifer',
    formKey: 'PromoteToReplacementHeiferActivityForm',
    actionStem: 'ADD_REPLACEMENT_HEIFER_ACTIVITY',
    storedNameKey: 'REPLACEMENT_HEIFER',
    analyticsName: 'Replacement Heifer Activity',
    successStem: 'REPLACEMENT_HEIFER',
    categories: ['all', 'lifecycle'],
  },
} as const satisfies {
  [Kind in ActivityKind]: ActivityDescription & { id: (typeof ACTIVITY_ID)[Kind] };
};

/** The kinds as one list, to search and filter. */
export const activityList = (): ActivityDescription[] => Object.values(activityKinds);

/** For ids from records, where any number or its text may stand. */
export const activityById = (id: number | string | null | undefined) =>
  activityList().find((activity) => activity.id === Number(id));

/** The same by the `activityKey` that the back end sends. */
export const activityByKey = (key: string | null | undefined) =>
  activityList().find(({ route }) => route === key);

/** The kinds that the first-login walkthrough presents. */
export const walkthroughActivities = () =>
  activityList().filter(
    ({ id }) => id !== ACTIVITY_ID.observation && id !== ACTIVITY_ID.replacementHeifer,
  );

export const activitiesOfCategory = (category: ActivityCategory) =>
  activityList().filter(({ categories }) => categories.includes(category));

export const activityNameKey = (id: number | string | null | undefined): TranslationKey =>
  activityById(id)?.nameKey ?? 'ACTIVITY';

/** The name of its kind that a new record keeps. */
export const recordedName = ({ storedName, storedNameKey }: ActivityDescription, t: Translate) =>
  storedName ?? t(storedNameKey ?? 'ACTIVITY');

/** What is announced once an activity on `count` animals or pastures is saved. */
export const successKey = (
  { successStem }: Pick<ActivityDescription, 'successStem'>,
  count: number,
): TranslationKey =>
  `${successStem}_${count > 1 ? 'ACTIVITIES' : 'ACTIVITY'}_PERFORM_SUCCESS_MESSAGE`;

/** What an activity was performed on, as analytics names it. */
export const activityCategory = { animal: 'Animal', pasture: 'Pasture' } as const;

/** The form field that carries pictures and files; no form draws it as an input. */
export const ActivityAttachmentIds = 'ActivityAttachmentIds';

export interface TrackerCard {
  /** The kind whose calendar entries the card counts; 0 for animals that have had no activity. */
  taskTypeDesc: ActivityTypeId | 0;
  name: TranslationKey;
  icon: ActivityKind | 'reminder';
  cardColor: string;
}

/** The dashboard's activity tracker, by priority. */
export const trackerCards = [
  { taskTypeDesc: 9, name: 'WEANING_DESCRIPTION', icon: 'weaning', cardColor: '#EFF4FA' },
  { taskTypeDesc: 11, name: 'PREGNANCY_DESCRIPTION', icon: 'pregnancyCheck', cardColor: '#FAEFF0' },
  { taskTypeDesc: 8, name: 'CASTRATION_DESCRIPTION', icon: 'castration', cardColor: '#F1EFFA' },
  { taskTypeDesc: 10, name: 'BREEDING_DESCRIPTION', icon: 'breeding', cardColor: '#FAEFF8' },
  {
    taskTypeDesc: 17,
    name: 'PROMOTE_TO_COW_DESCRIPTION',
    icon: 'promoteToCow',
    cardColor: '#EFF9FA',
  },
  {
    taskTypeDesc: 16,
    name: 'PROMOTE_TO_BULL_DESCRIPTION',
    icon: 'promoteToBull',
    cardColor: '#F0FAEF',
  },
  { taskTypeDesc: 3, name: 'WEIGHT_DESCRIPTION', icon: 'weightMeasurement', cardColor: '#EFF3FA' },
  { taskTypeDesc: 13, name: 'YEARLYING_DESCRIPTION', icon: 'yearling', cardColor: '#FAFAEF' },
  { taskTypeDesc: 0, name: 'NO_ACTIVITY_DESCRIPTION', icon: 'reminder', cardColor: '#FAF6EF' },
] as const satisfies readonly TrackerCard[];
