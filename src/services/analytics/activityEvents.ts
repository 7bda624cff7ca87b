import { ACTIVITY_ID, type ActivityKind } from '@/constants/activities';
import { trackEvent } from './track';

/** Where a property's value stands in the saved activity: a field, or a field of each entry of a list. */
type Place = string | { place: string; otherwise: string };

const orDash = (place: string): Place => ({ place, otherwise: '-' });

const weighed = {
  Weight: 'animals.weight',
  Notes: 'notes',
  'Activity Animal': 'animals.visualId',
};
const promoted = {
  'Promotion Date': 'movementDate',
  Notes: 'notes',
  'Activity Animal': 'animalIds',
};

/** What is told about each kind besides its name and date. */
const properties: Partial<Record<ActivityKind, Record<string, Place>>> = {
  pastureMovement: {
    'Movement Date': 'movementDate',
    'Previous Pasture': 'previousPastures.pastureName',
    'New Pasture': 'pastureName',
    'Movement Purpose': 'purposeName',
    Notes: 'notes',
    'Activity Animal': 'animalIds',
  },
  groupMovement: {
    'Movement Date': 'movementDate',
    'Previous Group': 'previousGroups.groupName',
    'New Group': 'groupName',
    'Movement Purpose': 'movementPurpose',
    Notes: 'notes',
    'Activity Animal': 'animalIds',
  },
  treatment: {
    Notes: 'notes',
    'Activity Animal': 'animals',
    'Treatment Diagnosis': 'activityDiagnosis',
    'Treatment Location': 'activityLocation',
    'Treatment Medication': 'activityMedication',
    'Treatment Route': 'activityTreatmentRoute',
    'Treatment Dosage': 'dosage',
    'Treatment Name': 'treatmentName',
    'Treatment Date': 'treatmentDate',
  },
  weightMeasurement: weighed,
  weaning: weighed,
  yearling: weighed,
  sale: {
    Price: 'animals.price',
    Notes: 'notes',
    'Sold To': 'soldTo',
    'Activity Animal': 'animals.visualId',
    'Sold Date': 'animals.date',
  },
  castration: {
    'Movement Date': 'movementDate',
    Notes: 'notes',
    'Activity Animal': 'animalIds',
    'Castration Type': 'activityCastrationType',
  },
  breeding: {
    'Breeding Date': 'breedingDate',
    Notes: 'notes',
    'Activity Animal': 'animals',
    'Breeding Method': 'breedingMethod',
    'Breed Status': 'breedStatusName',
    'Bull Name': 'bullVisualId',
    'Breeding End Date': 'endDate',
  },
  pregnancyCheck: {
    Notes: 'notes',
    'Activity Animal': 'animals',
    'Check Date': 'checkDate',
    'Pregnancy Result': 'result',
    'Pregnancy Check Method': 'pregnancyCheckMethod',
    'Sex Identified': orDash('sexIdentified'),
    'Blood Test': orDash('bloodTest'),
    'Pregnancy Duration': 'pregnancyDuration',
  },
  calving: {
    Notes: orDash('notes'),
    'Activity Animal': 'animals.visualId',
    'Calving Date': 'calvingDate',
  },
  deadAnimal: {
    'Death Date': 'movementDate',
    'Cause of Death': 'causeOfDeath',
    Notes: 'notes',
    'Activity Animal': 'animalIds',
  },
  promoteToBull: promoted,
  promoteToCow: promoted,
};

const byTypeId = new Map(
  Object.entries(properties).map(([kind, places]) => [ACTIVITY_ID[kind as ActivityKind], places]),
);

type Saved = { activityType: string; activityTypeId: number; activityDate: unknown };

function read(activity: Saved, given: Place): unknown {
  const { place, otherwise } = typeof given === 'string' ? { place: given, otherwise: '' } : given;
  const [field = '', member] = place.split('.');
  const value = activity[field as keyof Saved] as unknown;
  if (!Array.isArray(value)) return value || otherwise;
  return value.map((entry) => (member ? entry[member] : entry)).join(', ');
}

/** Tells of a saved activity, under its own name and with what its kind has to say. */
export function getActivityEventLog(activity: Saved) {
  const places = byTypeId.get(activity.activityTypeId as never) ?? {};
  return trackEvent(activity.activityType, {
    'Activity Date': activity.activityDate,
    'Activity Name': activity.activityType,
    ...Object.fromEntries(
      Object.entries(places).map(([property, place]) => [property, read(activity, place)]),
    ),
  });
}
