import type { ActivityKind } from './activities';
import { colors } from './colors';

/** The ground behind an activity's icon tells what the activity belongs to. */
const familyGrounds = {
  health: colors.darkOrange,
  life: colors.darkPurple,
  breeding: colors.primaryGreen,
  places: colors.darkYellow,
  records: colors.darkBlue,
} as const;
type ActivityFamily = keyof typeof familyGrounds;

/** One family for each kind; the categories by which activities are chosen overlap. */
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

export const activityColor = (kind: ActivityKind) => familyGrounds[activityFamilies[kind]];
