import { toActivityResponse } from '../activities/activityResponse';
import { toLocalDay } from '../activities/localTime';
import { LIST_NAMES_BY_FORM_FIELD } from '../catalogue/activityForms';
import { ACTIVITY_TYPES } from '../catalogue/activityTypes';
import { addNamesForIds } from '../catalogue/addNamesForIds';
import { PREFERENCES } from '../catalogue/ranchPreferenceDefaults';
import { DEAD_STATUS_ID } from '../ranch/animalRecords';
import type { RanchStore } from '../store/ranchStore';
import type { Activity, Animal } from '../store/recordTypes';

export type ReportCell = string | number;

/** Content of a report: a title and one table. */
export interface ReportTable {
  title: string;
  /** Line below the title of the report, which contains the ranch, the date and the user. */
  origin: string;
  /** Rows of the report's table. The first row contains the column titles. */
  rows: ReportCell[][];
}

type Row = Record<string, unknown>;

/** Columns of the reports about the herd: the column title and the field of the animal. */
const HERD_COLUMNS = {
  'Ear Tag': 'visualId',
  Name: 'name',
  Type: 'animalType',
  Breed: 'breed',
  Status: 'animalStatus',
  Location: 'pasture',
  'Birth Date': 'birthDate',
  Weight: 'weight',
};

interface CattleReport {
  id: number;
  /** Translation key of the report's title. */
  name: string;
  svgIcon: string;
  columns: Record<string, string>;
  includes: (animal: { animalStatusId: number }) => boolean;
}

export const CATTLE_REPORTS: CattleReport[] = [
  {
    id: 1,
    name: 'ALL_CATTLE_REPORT',
    svgIcon: 'ALL_CATTLE_INVENTORY_SVG',
    columns: HERD_COLUMNS,
    includes: () => true,
  },
  {
    id: 2,
    name: 'ALL_DEAD_CATTLE_REPORT',
    svgIcon: 'DEADANIMALSVG',
    columns: {
      ...HERD_COLUMNS,
      'Cause of Death': 'deathCauseName',
      'Death Date': 'deathCauseDate',
    },
    includes: ({ animalStatusId }) => animalStatusId === DEAD_STATUS_ID,
  },
  {
    id: 3,
    name: 'PEDIGREE_REPORT',
    svgIcon: 'PEDIGREESVG',
    columns: { 'Ear Tag': 'visualId', Breed: 'breed', Sire: 'sireName', Dam: 'damName' },
    includes: () => true,
  },
];

interface ActivityReport {
  /** Translation key of the report's title. */
  name: string;
  /**
   * Columns that the report has in addition to ear tag, date and notes: the column title and the
   * field of the activity.
   */
  columns?: Record<string, string>;
  /** Id of a second activity type whose activities are also in the report. */
  secondTypeId?: number;
}

/** Reports about activities, by the id of the activity type. */
const REPORT_BY_ACTIVITY_TYPE: Record<number, ActivityReport> = {
  1: { name: 'PASTURE_MOVEMENT_REPORT', columns: { 'Moved to': 'pasture' } },
  2: {
    name: 'TREATMENT_REPORT',
    columns: {
      Diagnosis: 'activityDiagnosisId',
      Medication: 'activityMedicationId',
      Dosage: 'dosage',
      Cost: 'cost',
    },
  },
  3: { name: 'WEIGHT_REPORT', columns: { Weight: 'weight' } },
  4: { name: 'SALE_REPORT', columns: { 'Sale Price': 'salePrice' } },
  8: { name: 'CASTRATION_REPORT', columns: { 'Castration Method': 'activityCastrationType' } },
  9: { name: 'WEANING_REPORT', columns: { Weight: 'weight' } },
  10: { name: 'BREEDING_REPORT', columns: { Method: 'breedingMethod', Bull: 'bulls' } },
  11: { name: 'PREG_CHECK_REPORT', columns: { Method: 'pregnancyCheckMethod', Result: 'result' } },
  12: { name: 'CALVING_REPORT', columns: { Calves: 'calves' } },
  13: { name: 'YEARLING_REPORT', columns: { Weight: 'weight' } },
  16: {
    name: 'PROMOTE_TO_BULL/COW_REPORT',
    columns: { Activity: 'activityType' },
    secondTypeId: 17,
  },
  21: { name: 'GROUP_MOVEMENT_REPORT', columns: { 'Moved to': 'group' } },
  22: {
    name: 'RECORD_HEAT_REPORT',
    columns: { 'Detection Method': 'activityEstrusDetectionId' },
  },
  23: {
    name: 'BREEDING_SOUNDNESS_EXAM_REPORT',
    columns: {
      Result: 'resultId',
      Findings: 'findingId',
    },
  },
  24: { name: 'SEMEN_COLLECTION_REPORT', columns: { 'Semen Volume': 'semenVolume' } },
  25: { name: 'MILKING_SESSION_REPORT', columns: { 'Milk Yield': 'milkYield' } },
  26: {
    name: 'FEEDING_REPORT',
    columns: { 'Feed Name': 'activityFeedTypeId', 'Quantity Fed': 'quantityFeed', Cost: 'cost' },
  },
  28: {
    name: 'VACCINATION_REPORT',
    columns: { Vaccine: 'vaccineId', 'Next Vaccination Date': 'nextVaccinationDate' },
  },
  29: {
    name: 'BODY_CONDITION_SCORE_REPORT',
    columns: { 'Body Condition Score': 'bodyConditionScoreId' },
  },
  30: {
    name: 'MILK_EVALUATION_REPORT',
    columns: {
      'Fat Percentage': 'milkFatPercentage',
      'Protein Percentage': 'milkProteinPercentage',
      'Somatic Cell Count': 'somaticCellCount',
    },
  },
  31: { name: 'OBSERVATION_REPORT', columns: { 'Observation Type': 'observationTypeId' } },
};

export const ACTIVITY_REPORTS = ACTIVITY_TYPES.flatMap(({ id }) => {
  const name = REPORT_BY_ACTIVITY_TYPE[id]?.name;
  return name ? { id: 100 + id, name, activityTypeId: id, isNew: false } : [];
});

/** The ranch that a report is about, and the time zone for the dates in the report. */
interface ReportContext {
  ranch: RanchStore;
  timeZone: string;
}

/**
 * Converts the value of a field to the text of a report cell: 0 to an empty text, a list of animals
 * to ear tags, a time to a date.
 */
const formatValue = (value: unknown, timeZone: string): ReportCell => {
  if (Array.isArray(value)) return value.map(({ visualId }) => visualId).join(', ');
  if (typeof value === 'number') return value || '';
  const text = String(value ?? '');
  return /^\d{4}-\d\d-\d\dT/.test(text) ? toLocalDay(timeZone, text).slice(0, 10) : text;
};

/** Returns the unit for the weights of animals that the ranch has chosen in its preferences. */
const weightUnit = (ranch: RanchStore) => {
  const { initial, defaultChoices } = PREFERENCES.WeightUnit;
  const chosen = ranch.getOrThrow('ranch', ranch.id).preferences.WeightUnit ?? initial;
  return ranch.translate(defaultChoices.find(({ id }) => String(id) === chosen)?.description ?? '');
};

/**
 * Returns the translated column titles of a report. The titles of columns with weights contain the
 * unit.
 */
const columnTitles = (ranch: RanchStore, columns: Record<string, string>) =>
  Object.entries(columns).map(([title, field]) =>
    field === 'weight'
      ? `${ranch.translate(title)} (${weightUnit(ranch)})`
      : ranch.translate(title),
  );

const rowCells = ({ ranch, timeZone }: ReportContext, columns: Record<string, string>, row: Row) =>
  Object.values(columns).map((field) => {
    const value = row[field];
    const list = LIST_NAMES_BY_FORM_FIELD.get(field);
    if (list) return ranch.namesById(list).get(Number(value)) ?? '';
    if (field === 'activityType') return ranch.translate(String(value));
    // The app sends the weight of an animal as text in some requests, so the stored weight can be a
    // text.
    return formatValue(field === 'weight' ? Number(value) : value, timeZone);
  });

const earTagOrder = new Intl.Collator('en', { numeric: true });

const [BULL, STEER] = [1, 5];
const CASTRATED = 3;

/**
 * Returns the animal type for a report. Castrated bulls are stored as bulls, but users see them as
 * steers.
 */
const displayedType = ({ animalTypeId, animalGenderId }: Animal) =>
  animalTypeId === BULL && animalGenderId === CASTRATED ? STEER : animalTypeId;

/**
 * Returns the table of a report about the herd: a row of column titles and one row for each animal.
 */
export const createCattleReportRows = (
  context: ReportContext,
  reportId: number,
): ReportCell[][] => {
  const { ranch } = context;
  const report = CATTLE_REPORTS.find(({ id }) => id === reportId);
  if (!report) return [];
  const { columns, includes } = report;
  const animals = ranch
    .all('animal')
    .filter(includes)
    .sort((a, b) => earTagOrder.compare(a.visualId, b.visualId));
  return [
    columnTitles(ranch, columns),
    ...animals.map((animal) =>
      rowCells(
        context,
        columns,
        addNamesForIds(ranch, {
          ...animal,
          animalTypeId: displayedType(animal),
          deathCauseId: animal.deathCauseIds[0] ?? 0,
        }),
      ),
    ),
  ];
};

/** Returns the date of an activity. In a sale or weighing, each animal can have its own date. */
const dateForAnimal = ({ activityDate, own }: Activity) =>
  String(own.values.saleDate ?? own.values.date ?? activityDate);

/**
 * Returns the table of a report about activities: a row of column titles and one row for each
 * recorded activity.
 */
export const createActivityReportRows = (
  context: ReportContext,
  activityTypeId: number,
): ReportCell[][] => {
  const { ranch, timeZone } = context;
  const { columns = {}, secondTypeId } = REPORT_BY_ACTIVITY_TYPE[activityTypeId] ?? {};
  const records = [activityTypeId, ...(secondTypeId ? [secondTypeId] : [])]
    .flatMap((typeId) => ranch.findBy('activity', 'activityTypeId', typeId))
    .map((activity) => ({
      ...activity,
      date: dateForAnimal(activity),
      tag: ranch.namesById('animal').get(activity.animalId) ?? '',
    }))
    .sort((a, b) => earTagOrder.compare(a.tag, b.tag) || a.date.localeCompare(b.date));
  return [
    [
      ranch.translate('Ear Tag'),
      ranch.translate('Date'),
      ...columnTitles(ranch, columns),
      ranch.translate('Notes'),
    ],
    ...records.map(({ tag, date, ...activity }) => {
      const { activityType, ...record }: Row = toActivityResponse(ranch, activity);
      return [
        tag,
        formatValue(date, timeZone),
        ...rowCells(context, columns, { activityType, ...(record[activity.own.member] as Row) }),
        activity.notes,
      ];
    }),
  ];
};
