import { toActivityResponse } from '../activities/activityResponse';
import { toLocalDay } from '../activities/localTime';
import { ACTIVITY_TYPES } from '../catalogue/activityTypes';
import { LIST_BY_FIELD } from '../catalogue/forms';
import { addNames } from '../catalogue/namesById';
import { PREFERENCES } from '../catalogue/preferences';
import type { RanchStore } from '../store/ranchStore';
import type { Animal } from '../store/records';

export type ReportCell = string | number;

/** A table, and what stands above it. */
export interface ReportTable {
  title: string;
  /** Of which ranch it is, from which day, and who wanted it. */
  origin: string;
  /** The first row names the columns. */
  rows: ReportCell[][];
}

type Row = Record<string, unknown>;

const DEAD = 2;

const HERD = {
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
  /** Key of the title, as that of the icon. */
  name: string;
  svgIcon: string;
  columns: Record<string, string>;
  shows: (animal: { animalStatusId: number }) => boolean;
}

export const CATTLE_REPORTS: CattleReport[] = [
  {
    id: 1,
    name: 'ALL_CATTLE_REPORT',
    svgIcon: 'ALL_CATTLE_INVENTORY_SVG',
    columns: HERD,
    shows: () => true,
  },
  {
    id: 2,
    name: 'ALL_DEAD_CATTLE_REPORT',
    svgIcon: 'DEADANIMALSVG',
    columns: { ...HERD, 'Cause of Death': 'deathCauseName', 'Death Date': 'deathCauseDate' },
    shows: ({ animalStatusId }) => animalStatusId === DEAD,
  },
  {
    id: 3,
    name: 'PEDIGREE_REPORT',
    svgIcon: 'PEDIGREESVG',
    columns: { 'Ear Tag': 'visualId', Breed: 'breed', Sire: 'sireName', Dam: 'damName' },
    shows: () => true,
  },
];

interface ActivityReport {
  /** Key of the title. */
  name: string;
  /** What is said of each record besides its animal, its date and its notes. */
  columns?: Record<string, string>;
  /** Another kind that it also tells of. */
  and?: number;
}

/** The kinds of activity that have a report. */
const BY_KIND: Record<number, ActivityReport> = {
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
  16: { name: 'PROMOTE_TO_BULL/COW_REPORT', columns: { Activity: 'activityType' }, and: 17 },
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
  const name = BY_KIND[id]?.name;
  return name ? { id: 100 + id, name, activityTypeId: id, isNew: false } : [];
});

/** Who reads a report, and by which clock. */
interface Reader {
  ranch: RanchStore;
  timeZone: string;
}

/** A weight or price of 0 is none, several animals stand by their tags, and a moment by its day. */
const written = (value: unknown, timeZone: string): ReportCell => {
  if (Array.isArray(value)) return value.map(({ visualId }) => visualId).join(', ');
  if (typeof value === 'number') return value || '';
  const text = String(value ?? '');
  return /^\d{4}-\d\d-\d\dT/.test(text) ? toLocalDay(timeZone, text).slice(0, 10) : text;
};

/** In what the ranch weighs. */
const weightUnit = (ranch: RanchStore) => {
  const { initial, defaultChoices } = PREFERENCES.WeightUnit;
  const chosen = ranch.getOrThrow('ranch', ranch.id).preferences.WeightUnit ?? initial;
  return ranch.translate(defaultChoices.find(({ id }) => String(id) === chosen)?.description ?? '');
};

/** The titles of some columns, a weight's with its unit. */
const titlesOf = (ranch: RanchStore, columns: Record<string, string>) =>
  Object.entries(columns).map(([title, field]) =>
    field === 'weight'
      ? `${ranch.translate(title)} (${weightUnit(ranch)})`
      : ranch.translate(title),
  );

const cellsOf = ({ ranch, timeZone }: Reader, columns: Record<string, string>, row: Row) =>
  Object.values(columns).map((field) => {
    const value = row[field];
    const list = LIST_BY_FIELD.get(field);
    if (list) return ranch.namesById(list).get(Number(value)) ?? '';
    if (field === 'activityType') return ranch.translate(String(value));
    // Some weights were sent as they were typed.
    return written(field === 'weight' ? Number(value) : value, timeZone);
  });

const inOrder = new Intl.Collator('en', { numeric: true });

const [BULL, STEER] = [1, 5];
const CASTRATED = 3;

/** A castrated bull keeps his type, and everybody sees a steer. */
const seenType = ({ animalTypeId, animalGenderId }: Animal) =>
  animalTypeId === BULL && animalGenderId === CASTRATED ? STEER : animalTypeId;

/** A first row of titles, then one row for each animal of the report. */
export const cattleReportRows = (reader: Reader, reportId: number): ReportCell[][] => {
  const { ranch } = reader;
  const report = CATTLE_REPORTS.find(({ id }) => id === reportId);
  if (!report) return [];
  const { columns, shows } = report;
  const animals = ranch
    .all('animal')
    .filter(shows)
    .sort((one, other) => inOrder.compare(one.visualId, other.visualId));
  return [
    titlesOf(ranch, columns),
    ...animals.map((animal) =>
      cellsOf(
        reader,
        columns,
        addNames(ranch, {
          ...animal,
          animalTypeId: seenType(animal),
          deathCauseId: animal.deathCauseIds[0] ?? 0,
        }),
      ),
    ),
  ];
};

/** A first row of titles, then one row for each record of a kind of activity. */
export const activityReportRows = (reader: Reader, activityTypeId: number): ReportCell[][] => {
  const { ranch, timeZone } = reader;
  const { columns = {}, and } = BY_KIND[activityTypeId] ?? {};
  const records = [activityTypeId, ...(and ? [and] : [])]
    .flatMap((kind) => ranch.findBy('activity', 'activityTypeId', kind))
    .map((stored) => ({ ...stored, tag: ranch.namesById('animal').get(stored.animalId) ?? '' }))
    .sort(
      (one, other) =>
        inOrder.compare(one.tag, other.tag) || one.activityDate.localeCompare(other.activityDate),
    );
  return [
    [
      ranch.translate('Ear Tag'),
      ranch.translate('Date'),
      ...titlesOf(ranch, columns),
      ranch.translate('Notes'),
    ],
    ...records.map(({ tag, ...stored }) => {
      const { activityType, ...record }: Row = toActivityResponse(ranch, stored);
      return [
        tag,
        written(stored.activityDate, timeZone),
        ...cellsOf(reader, columns, { activityType, ...(record[stored.own.member] as Row) }),
        stored.notes,
      ];
    }),
  ];
};
