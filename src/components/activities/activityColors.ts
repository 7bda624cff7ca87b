import type { ActivityKind } from '@/constants/activityKinds';
import { colors } from '@/constants/colors';

/** Background colours of the activity icons. Related activities have the same colour. */
const familyColors = {
  health: colors.darkOrange,
  life: colors.darkPurple,
  breeding: colors.primaryGreen,
  places: colors.darkYellow,
  records: colors.darkBlue,
} as const;
type ActivityFamily = keyof typeof familyColors;

/**
 * The colour group of each activity kind. The categories in `activityKinds.ts` can't be used for
 * colours, because an activity can be in several categories.
 */
const activityFamilies: Record<ActivityKind, ActivityFamily> = {
  bodyConditionScore: 'health',
  breedingSoundnessExam: 'health',
  castration: 'health',
  observation: 'health',
  treatment: 'health',
  vaccination: 'health',
  withdrawal: 'health',

  calving: 'life',
  promoteToBull: 'life',
  promoteToCow: 'life',
  replacementHeifer: 'life',
  weaning: 'life',
  yearling: 'life',

  breeding: 'breeding',
  pregnancyCheck: 'breeding',
  recordHeat: 'breeding',
  semenCollection: 'breeding',

  groupMovement: 'places',
  pastureMaintenance: 'places',
  pastureMovement: 'places',

  deadAnimal: 'records',
  feeding: 'records',
  milkEvaluation: 'records',
  milkingSession: 'records',
  sale: 'records',
  weightMeasurement: 'records',
};

export const getActivityColor = (kind: ActivityKind) => familyColors[activityFamilies[kind]];
