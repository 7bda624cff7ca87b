/** A line of text on an animal's card, which the app shows in lists and on the dashboard. */
interface CardLine {
  icon: string;
  labels: string;
  labelsValue: string;
  value: string;
  jsonKey: string[];
  func: string;
  additional: string;
  /**
   * Place where the app shows this line of the animal's card: 1 in lists, 2 on the dashboard, 3 in
   * both.
   */
  display: '1' | '2' | '3';
}

const line = (values: Partial<CardLine>): CardLine => ({
  icon: '',
  labels: '',
  labelsValue: '',
  value: '',
  jsonKey: [],
  func: '',
  additional: '',
  display: '3',
  ...values,
});

/** Line of an animal's card with the date of the animal's last activity of this type. */
const lastDate = (labels: string, value = 'activityDate') =>
  line({ icon: 'CALENDERSVG', labels, value, func: 'activityDateFormat', display: '1' });

const age = line({ labels: 'AGE', value: 'birthDate', func: 'calculateAge' });
const weight = line({ icon: 'WEIGHTICONSVG', func: 'getWeightCattle' });
const pasture = line({ icon: 'PASTURESVG', value: 'pasture' });
/**
 * Line of an animal's card with the breeding status. Only the dashboard shows this line, because
 * lists show the breeding status elsewhere on the card.
 */
const breedingStatus = line({ labels: 'BREEDING_STATUS', value: 'breedStatusName', display: '2' });

interface ActivityType {
  id: number;
  /** English name of the activity type, which the server returns with each recorded activity. */
  title: string;
  /** Translation key of the activity type's name in the app. */
  name: string;
  activityKey: string;
  /** Key of the form in which users enter activities of this type. */
  form?: string;
  card: CardLine[];
}

/** All activity types. Their ids must not change, because the app's code contains them. */
export const ACTIVITY_TYPES: ActivityType[] = [
  {
    id: 1,
    title: 'Pasture Movement',
    name: 'PASTURE_MOVEMENT',
    activityKey: 'PastureMovement',
    card: [pasture, lastDate('LAST_MOVEMENT')],
  },
  {
    id: 2,
    title: 'New Treatment',
    name: 'NEW_TREATMENT',
    activityKey: 'Treatment',
    form: 'TreatmentActivityForm',
    card: [age, lastDate('LAST_TREATMENT')],
  },
  {
    id: 3,
    title: 'Weight Measurement',
    name: 'WEIGHT_MANAGEMENT',
    activityKey: 'WeightMeasurement',
    card: [weight, lastDate('LAST_MEASURENMENT')],
  },
  {
    id: 4,
    title: 'Sale',
    name: 'SALE',
    activityKey: 'Sale',
    card: [
      age,
      weight,
      line({ labelsValue: 'animalOwnershipType', func: 'getOwnerShipSmartCard' }),
    ],
  },
  {
    id: 8,
    title: 'Castration',
    name: 'CASTRATION',
    activityKey: 'Castration',
    card: [age, weight],
  },
  {
    id: 9,
    title: 'Weaning',
    name: 'WEANING',
    activityKey: 'Weaning',
    card: [age, line({ icon: 'WEIGHTICONSVG', func: 'getBirthWeightSmartCard' })],
  },
  {
    id: 10,
    title: 'Breeding',
    name: 'BREEDING',
    activityKey: 'Breeding',
    card: [
      breedingStatus,
      lastDate('BREEDING'),
      lastDate('CALVING', 'CalvingDate'),
      line({
        labels: 'BREEDING_SOUNDNESS_RESULT',
        jsonKey: ['BreedingSoundnessExamResultsName', 'Result'],
        display: '1',
      }),
    ],
  },
  {
    id: 11,
    title: 'Pregnancy Check',
    name: 'PREGNANCY_CHECK',
    activityKey: 'PregnancyCheck',
    card: [breedingStatus, lastDate('BREEDING', 'breedingDate'), lastDate('LAST_CHECK')],
  },
  {
    id: 12,
    title: 'Calving',
    name: 'CALVING',
    activityKey: 'Calving',
    card: [
      line({
        labels: 'EXPECTED_CALVING',
        value: 'expectedCalvingDate',
        func: 'activityDateFormat',
      }),
      lastDate('CALVING'),
    ],
  },
  {
    id: 13,
    title: 'Yearling',
    name: 'YEARLING',
    activityKey: 'Yearling',
    card: [age, line({ icon: 'WEIGHTICONSVG', func: 'getWeaningWeightSmartCard' })],
  },
  {
    id: 14,
    title: 'Dead Animal Record',
    name: 'DEAD_ANIMAL_RECORD',
    activityKey: 'DeadRecord',
    card: [age, pasture],
  },
  {
    id: 16,
    title: 'Promote To Bull',
    name: 'PROMOTE_TO_BULL',
    activityKey: 'PromoteToBull',
    card: [age, weight],
  },
  {
    id: 17,
    title: 'Promote To Cow',
    name: 'PROMOTE_TO_COW',
    activityKey: 'PromoteToCow',
    card: [age, breedingStatus],
  },
  {
    id: 19,
    title: 'Location Maintenance',
    name: 'PASTURE_MAINTENANCE',
    activityKey: 'PastureMaintenance',
    card: [],
  },
  {
    id: 21,
    title: 'Group Movement',
    name: 'GROUP_MOVEMENT',
    activityKey: 'GroupMovement',
    card: [pasture, lastDate('LAST_MOVEMENT')],
  },
  {
    id: 22,
    title: 'Record Heat',
    name: 'RECORD_HEAT',
    activityKey: 'RecordHeat',
    form: 'RecordHeatActivityForm',
    card: [breedingStatus, lastDate('BREEDING', 'breedingDate')],
  },
  {
    id: 23,
    title: 'Breeding Soundness Exam',
    name: 'BREEDING_SOUNDNESS_EXAM',
    activityKey: 'BreedingSoundnessExam',
    form: 'BreedingSoundnessExam',
    card: [age, lastDate('BREEDING', 'breedingDate')],
  },
  {
    id: 24,
    title: 'Semen Collection',
    name: 'SEMEN_COLLECTION',
    activityKey: 'SemenCollection',
    form: 'SemenCollectionActivityForm',
    card: [age, weight],
  },
  {
    id: 25,
    title: 'Milking',
    name: 'MILKING_ACTIVITY',
    activityKey: 'MilkingSession',
    form: 'MilkingSessionActivityForm',
    card: [
      line({ labels: 'LAST_MILK_YIELD', jsonKey: ['MilkYield'], display: '1' }),
      lastDate('LAST_MILK_YIELD_DATE'),
    ],
  },
  {
    id: 26,
    title: 'Feeding',
    name: 'FEEDING',
    activityKey: 'Feeding',
    form: 'FeedingActivityForm',
    card: [weight, lastDate('LAST_FEEDING_DATE')],
  },
  {
    id: 27,
    title: 'Withdrawal',
    name: 'WITHDRAWAL_ACTIVITY',
    activityKey: 'Withdrawal',
    form: 'WithdrawalActivityForm',
    card: [age, pasture],
  },
  {
    id: 28,
    title: 'Vaccination',
    name: 'VACCINATION_ACTIVITY',
    activityKey: 'Vaccination',
    form: 'VaccinationActivityForm',
    card: [age, lastDate('LAST_VACCINATION_DATE')],
  },
  {
    id: 29,
    title: 'Body Condition Score',
    name: 'BODY_CONDITION_SCORE_ACTIVITY',
    activityKey: 'BodyConditionScore',
    form: 'BodyConditionScoreActivityForm',
    card: [weight, lastDate('LAST_SCORE')],
  },
  {
    id: 30,
    title: 'Milk Evaluation',
    name: 'MILK_EVALUATION_ACTIVITY',
    activityKey: 'MilkEvaluation',
    form: 'MilkEvaluationActivityForm',
    card: [age, lastDate('LAST_EVALUATION')],
  },
  {
    id: 31,
    title: 'Observation',
    name: 'OBSERVATION',
    activityKey: 'Observation',
    form: 'ObservationActivityForm',
    card: [age, pasture],
  },
  {
    id: 32,
    title: 'Replacement Heifer',
    name: 'REPLACEMENT_HEIFER',
    activityKey: 'PromoteToReplacementHeifer',
    form: 'PromoteToReplacementHeiferActivityForm',
    card: [age, weight],
  },
  // The app has no code for hoof trimming. It builds the screen from the form's definition alone.
  {
    id: 33,
    title: 'Hoof Trimming',
    name: 'HOOF_TRIMMING',
    activityKey: 'HoofTrimming',
    form: 'HoofTrimmingActivityForm',
    card: [age],
  },
];
