import type { TranslationKey } from '@/localization/translationKey';
import { ACTIVITY_TYPE_ID, type ActivityKind, type ActivityTypeId } from './activityKinds';

export interface ActivityTrackerCard {
  /**
   * Server id of the activity whose due tasks the card counts. 0 means that the card counts animals
   * without any activity.
   */
  taskTypeDesc: ActivityTypeId | 0;
  name: TranslationKey;
  icon: ActivityKind | 'reminder';
  cardColor: string;
}

const card = (
  icon: ActivityTrackerCard['icon'],
  name: TranslationKey,
  cardColor: string,
): ActivityTrackerCard => ({
  taskTypeDesc: icon === 'reminder' ? 0 : ACTIVITY_TYPE_ID[icon],
  name,
  icon,
  cardColor,
});

/** The cards of the activity tracker on the dashboard, the most important first. */
export const activityTrackerCards = [
  card('weaning', 'WEANING_DESCRIPTION', '#EFF4FA'),
  card('pregnancyCheck', 'PREGNANCY_DESCRIPTION', '#FAEFF0'),
  card('castration', 'CASTRATION_DESCRIPTION', '#F1EFFA'),
  card('breeding', 'BREEDING_DESCRIPTION', '#FAEFF8'),
  card('promoteToCow', 'PROMOTE_TO_COW_DESCRIPTION', '#EFF9FA'),
  card('promoteToBull', 'PROMOTE_TO_BULL_DESCRIPTION', '#F0FAEF'),
  card('weightMeasurement', 'WEIGHT_DESCRIPTION', '#EFF3FA'),
  card('yearling', 'YEARLYING_DESCRIPTION', '#FAFAEF'),
  card('reminder', 'NO_ACTIVITY_DESCRIPTION', '#FAF6EF'),
];
