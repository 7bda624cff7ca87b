import { ACTIVITY_TYPES } from './activityTypes';

interface Value {
  id: number;
  name: string;
  description: string;
}

const named = (...names: string[]): Value[] =>
  names.map((name, index) => ({ id: index + 1, name, description: '' }));

/** What each value stands for is in its description. */
const described = (firstId: number, values: Record<string, string>): Value[] =>
  Object.entries(values).map(([name, description], index) => ({
    id: firstId + index,
    name,
    description,
  }));

/** A plain reminder stands for no activity. */
const REMINDER: Value = { id: 23, name: 'Reminder', description: '0' };

/** The lists every ranch starts with. The application relies on the ids of the first block. */
export const DEFAULT_LISTS = {
  AnimalType: named('Bull', 'Cow', 'Calf', 'Replacement Heifer', 'Steer'),
  AnimalStatus: named('Active', 'Dead', 'Sold', 'Reference'),
  AnimalGender: named('Bull Calf', 'Heifer', 'Steer'),
  BreedStatus: named('Open', 'Exposed', 'Pregnant'),
  WeaningStatus: named('Weaned', 'Not Weaned'),
  TaskType: [
    REMINDER,
    ...ACTIVITY_TYPES.map(({ id, title }) => ({
      id: 100 + id,
      name: title,
      description: String(id),
    })),
  ],
  TaskEventDuration: described(1600, {
    '15 minutes': '15',
    '30 minutes': '30',
    '45 minutes': '45',
    '1 hour': '60',
    '2 hours': '120',
    'Half a day': '240',
    'All day': '480',
  }),
  TaskEventReminder: described(1700, {
    '10 minutes before': '10',
    '30 minutes before': '30',
    '1 hour before': '60',
    '2 hours before': '120',
    '1 day before': '1440',
    'At the time': '0',
  }),

  ActivityMedication: named(
    'Penicillin G',
    'Oxytetracycline',
    'Ceftiofur',
    'Flunixin',
    'Calcium Gluconate',
    'Propylene Glycol',
  ),
  ActivityPurpose: named('Rotational Grazing', 'Breeding', 'Calving', 'Dry Off', 'Quarantine'),
  ActivityDiagnosis: named(
    'Mastitis',
    'Milk Fever',
    'Ketosis',
    'Foot Rot',
    'Pneumonia',
    'Retained Placenta',
    'Pinkeye',
  ),
  DeathCause: named(
    'Pneumonia',
    'Bloat',
    'Calving Difficulty',
    'Scours',
    'Injury',
    'Old Age',
    'Unknown',
  ),
  SemenContainer: named('Tank 1'),
  ActivityBehaviorIndicatingHeat: named(
    'Standing to be mounted',
    'Mounting others',
    'Clear discharge',
    'Restlessness',
    'Drop in milk',
  ),
  ActivityFeedType: named(
    'Alfalfa Hay',
    'Corn Silage',
    'Grass Hay',
    'Grain Mix',
    'Mineral Supplement',
  ),
  ActivityFeedingMethod: named('Total Mixed Ration', 'Hand Feeding', 'Automatic Feeder', 'Grazing'),
  ObservationType: named('Lameness', 'Appetite', 'Behavior', 'Injury', 'General Health'),
  BreedingSoundnessExamFinding: named(
    'Normal',
    'Low Motility',
    'Poor Morphology',
    'Lameness',
    'Small Scrotum',
  ),
  SeverityStatus: named('Mild', 'Moderate', 'Severe'),
  BreedingSoundnessExamResults: named('Satisfactory', 'Unsatisfactory', 'Deferred'),
  ActivityEstrusDetection: named(
    'Visual Observation',
    'Tail Paint',
    'Heat Patch',
    'Activity Monitor',
  ),
  FinanceVendor: named('General Vendor'),
  FinanceCustomer: named('General Customer'),
  ActivityVaccine: named(
    'Clostridial 7-Way',
    'BVD-IBR',
    'Brucellosis',
    'Leptospirosis',
    'Rotavirus',
  ),
  AnimalConceptionType: named('Natural', 'AI', 'IVF'),
  Breed: named('Holstein', 'Jersey', 'Brown Swiss', 'Guernsey', 'Ayrshire', 'Angus', 'Crossbred'),
  ActivityCastrationType: named('Surgical', 'Banding', 'Burdizzo'),
  ActivityTreatmentLocation: named('Neck', 'Shoulder', 'Hip', 'Udder'),
  ActivityRoute: named('Intramuscular', 'Subcutaneous', 'Intravenous', 'Oral', 'Intramammary'),
  ActivityContact: named('Ranch Staff', 'Veterinarian'),
  BloodTest: named('PAG Test', 'Progesterone Test'),
  UdderScore: named('Very Poor', 'Poor', 'Fair', 'Good', 'Excellent'),
  BirthingEase: named('Unassisted', 'Easy Pull', 'Hard Pull', 'Caesarean', 'Abnormal Presentation'),
} satisfies Record<string, Value[]>;

export type ListKind = keyof typeof DEFAULT_LISTS;
export const LIST_KINDS = Object.keys(DEFAULT_LISTS) as ListKind[];
