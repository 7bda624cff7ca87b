import { activityKinds } from '@/constants/activityKinds';
import type { IconName } from './icons';

/** Icons for animal cards and reports, by the names that the server uses for these icons. */
const cardIcons: Record<string, IconName> = {
  AGESVG: 'clock',
  CALENDERSVG: 'calendar',
  WEIGHTICONSVG: 'weightMeasurement',
  WEIGHTSVG: 'weightMeasurement',
  COWSVG: 'cow',
  BULLSVG: 'bull',
  HEIFERSVG: 'calf',
  REPLACEMENTHEIFERSVG: 'heifer',
  STEERSVG: 'steer',
  PASTURESVG: 'fence',
  GROUPSVG: 'group',
  TREATMENTSVG: 'treatment',
  SALESVG: 'sale',
  CASTRATIONSVG: 'castration',
  WEANINGSVG: 'weaning',
  YEARLINGSVG: 'yearling',
  BREEDINGSVG: 'breeding',
  PREGNANCYSVG: 'pregnancyCheck',
  CALVINGSVG: 'calving',
  DEADANIMALSVG: 'deadAnimal',
  PROMOTETOBULLSVG: 'promoteToBull',
  PROMOTETOCOWSVG: 'promoteToCow',
  PASTURE_MAINTENANCE_ACTIVITY_SVG: 'pastureMaintenance',
  BREEDING_SOUNDNESS_EXAM_SVG: 'breedingSoundnessExam',
  RECORD_HEAT_ACTIVITY_SVG: 'recordHeat',
  SEMEN_COLLECTION_ACTIVITY_SVG: 'semenCollection',
  MILKING_ACTIVITY_SVG: 'milkingSession',
  MILK_EVALUATION_ACTIVITY_SVG: 'milkEvaluation',
  WITHDRAWAL_ACTIVITY_SVG: 'withdrawal',
  VACCINATION_ACTIVITY_SVG: 'vaccination',
  BODY_CONDITION_SCORE_ACTIVITY_SVG: 'bodyConditionScore',
  OBSERVATIONSVG: 'observation',
  PEDIGREESVG: 'pedigree',
};

const iconsByServerName = new Map<string, IconName>([
  ...Object.entries(cardIcons),
  ...Object.values(activityKinds).map(({ route, kind }) => [route, kind] as const),
  ['ChooseActivity', 'more'],
]);

/**
 * Finds an icon by the `activityKey` of an activity type, or by the server's name for the icon:
 * `<Icon name={findIconByServerName(key) ?? 'cow'} />`
 */
export const findIconByServerName = (name: string) => iconsByServerName.get(name);
