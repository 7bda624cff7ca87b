import { ACTIVITY_TYPES } from './activityTypes';

interface ListValue {
  id: number;
  name: string;
  description: string;
}

const valuesFromNames = (...names: string[]): ListValue[] =>
  names.map((name, index) => ({ id: index + 1, name, description: '' }));

/**
 * Creates list values from names and descriptions. The app calculates with some descriptions, such
 * as the number of minutes of a duration.
 */
const valuesWithDescription = (firstId: number, values: Record<string, string>): ListValue[] =>
  Object.entries(values).map(([name, description], index) => ({
    id: firstId + index,
    name,
    description,
  }));

/**
 * Type of tasks that belong to no activity. For all other task types, `description` contains the id
 * of the activity type.
 */
const REMINDER: ListValue = { id: 23, name: 'Reminder', description: '0' };

/**
 * Lists that each new ranch gets. In the lists before `ActivityMedication` the ids must not change,
 * because the app's code contains them.
 */
export const DEFAULT_OPTION_LISTS = {
  AnimalType: valuesFromNames('Bull', 'Cow', 'Calf', 'Replacement Heifer', 'Steer'),
  AnimalStatus: valuesFromNames('Active', 'Dead', 'Sold', 'Reference'),
  AnimalGender: valuesFromNames('Bull Calf', 'Heifer', 'Steer'),
  BreedStatus: valuesFromNames('Open', 'Exposed', 'Pregnant'),
  WeaningStatus: valuesFromNames('Weaned', 'Not Weaned'),
  TaskType: [
    REMINDER,
    ...ACTIVITY_TYPES.map(({ id, title }) => ({
      id: 100 + id,
      name: title,
      description: String(id),
    })),
  ],
  TaskEventDuration: valuesWithDescription(1600, {
    '15 minutes': '15',
    '30 minutes': '30',
    '45 minutes': '45',
    '1 hour': '60',
    '2 hours': '120',
    'Half a day': '240',
    'All day': '480',
  }),
  TaskEventReminder: valuesWithDescription(1700, {
    '10 minutes before': '10',
    '30 minutes before': '30',
    '1 hour before': '60',
    '2 hours before': '120',
    '1 day before': '1440',
    'At the time': '0',
  }),

  ActivityMedication: valuesFromNames(
    'Penicillin G',
    'Oxytetracycline',
    'Ceftiofur',
    'Flunixin',
    'Calcium Gluconate',
    'Propylene Glycol',
  ),
  ActivityPurpose: valuesFromNames(
    'Rotational Grazing',
    'Breeding',
    'Calving',
    'Dry Off',
    'Quarantine',
  ),
  ActivityDiagnosis: valuesFromNames(
    'Mastitis',
    'Milk Fever',
    'Ketosis',
    'Foot Rot',
    'Pneumonia',
    'Retained Placenta',
    'Pinkeye',
  ),
  DeathCause: valuesFromNames(
    'Pneumonia',
    'Bloat',
    'Calving Difficulty',
    'Scours',
    'Injury',
    'Old Age',
    'Unknown',
  ),
  SemenContainer: valuesFromNames('Tank 1'),
  ActivityBehaviorIndicatingHeat: valuesFromNames(
    'Standing to be mounted',
    'Mounting others',
    'Clear discharge',
    'Restlessness',
    'Drop in milk',
  ),
  ActivityFeedType: valuesFromNames(
    'Alfalfa Hay',
    'Corn Silage',
    'Grass Hay',
    'Grain Mix',
    'Mineral Supplement',
  ),
  ActivityFeedingMethod: valuesFromNames(
    'Total Mixed Ration',
    'Hand Feeding',
    'Automatic Feeder',
    'Grazing',
  ),
  ObservationType: valuesFromNames('Lameness', 'Appetite', 'Behavior', 'Injury', 'General Health'),
  BreedingSoundnessExamFinding: valuesFromNames(
    'Normal',
    'Low Motility',
    'Poor Morphology',
    'Lameness',
    'Small Scrotum',
  ),
  SeverityStatus: valuesFromNames('Mild', 'Moderate', 'Severe'),
  BreedingSoundnessExamResults: valuesFromNames('Satisfactory', 'Unsatisfactory', 'Deferred'),
  ActivityEstrusDetection: valuesFromNames(
    'Visual Observation',
    'Tail Paint',
    'Heat Patch',
    'Activity Monitor',
  ),
  FinanceVendor: valuesFromNames('General Vendor'),
  FinanceCustomer: valuesFromNames('General Customer'),
  ActivityVaccine: valuesFromNames(
    'Clostridial 7-Way',
    'BVD-IBR',
    'Brucellosis',
    'Leptospirosis',
    'Rotavirus',
  ),
  AnimalConceptionType: valuesFromNames('Natural', 'AI', 'IVF'),
  Breed: valuesFromNames(
    'Holstein',
    'Jersey',
    'Brown Swiss',
    'Guernsey',
    'Ayrshire',
    'Angus',
    'Crossbred',
  ),
  ActivityCastrationType: valuesFromNames('Surgical', 'Banding', 'Burdizzo'),
  ActivityTreatmentLocation: valuesFromNames('Neck', 'Shoulder', 'Hip', 'Udder'),
  ActivityRoute: valuesFromNames(
    'Intramuscular',
    'Subcutaneous',
    'Intravenous',
    'Oral',
    'Intramammary',
  ),
  ActivityContact: valuesFromNames('Ranch Staff', 'Veterinarian'),
  BloodTest: valuesFromNames('PAG Test', 'Progesterone Test'),
  UdderScore: valuesFromNames('Very Poor', 'Poor', 'Fair', 'Good', 'Excellent'),
  BirthingEase: valuesFromNames(
    'Unassisted',
    'Easy Pull',
    'Hard Pull',
    'Caesarean',
    'Abnormal Presentation',
  ),
} satisfies Record<string, ListValue[]>;

export type ListKind = keyof typeof DEFAULT_OPTION_LISTS;
export const LIST_KINDS = Object.keys(DEFAULT_OPTION_LISTS) as ListKind[];
