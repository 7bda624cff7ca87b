import { ACTIVITY_TYPES } from '../catalogue/activityTypes';
import { withNames } from '../catalogue/names';
import { PREFERENCES } from '../catalogue/preferences';
import type { Ranch } from '../store/ranch';
import type { Cell } from './spreadsheet';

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

/** Kinds of activity that have a report, with the key of its title. */
const ACTIVITY_TITLES: Record<number, string> = {
  1: 'PASTURE_MOVEMENT_REPORT',
  2: 'TREATMENT_REPORT',
  3: 'WEIGHT_REPORT',
  4: 'SALE_REPORT',
  8: 'CASTRATION_REPORT',
  9: 'WEANING_REPORT',
  10: 'BREEDING_REPORT',
  11: 'PREG_CHECK_REPORT',
  12: 'CALVING_REPORT',
  13: 'YEARLING_REPORT',
  16: 'PROMOTE_TO_BULL/COW_REPORT',
  21: 'GROUP_MOVEMENT_REPORT',
  22: 'RECORD_HEAT_REPORT',
  23: 'BREEDING_SOUNDNESS_EXAM_REPORT',
  24: 'SEMEN_COLLECTION_REPORT',
  25: 'MILKING_SESSION_REPORT',
  26: 'FEEDING_REPORT',
  28: 'VACCINATION_REPORT',
  29: 'BODY_CONDITION_SCORE_REPORT',
  30: 'MILK_EVALUATION_REPORT',
  31: 'OBSERVATION_REPORT',
};

export const ACTIVITY_REPORTS = ACTIVITY_TYPES.flatMap(({ id }) => {
  const name = ACTIVITY_TITLES[id];
  return name ? { id: 100 + id, name, activityTypeId: id, isNew: false } : [];
});

const written = (value: unknown): Cell =>
  typeof value === 'number' ? value : String(value ?? '').replace(/T.*/, '');

/** In what the ranch weighs. */
const weightUnit = (ranch: Ranch) => {
  const { initial, defaultChoices } = PREFERENCES.WeightUnit;
  const chosen = ranch.existing('ranch', ranch.id).preferences.WeightUnit ?? initial;
  return defaultChoices.find(({ id }) => String(id) === chosen)?.description;
};

/** A first row of titles, then one row for each animal of the report. */
export const cattleTable = (ranch: Ranch, reportId: number): Cell[][] => {
  const report = CATTLE_REPORTS.find(({ id }) => id === reportId);
  if (!report) return [];
  const { columns, shows } = report;
  const animals = ranch
    .all('animal')
    .filter(shows)
    .sort((one, other) => one.visualId.localeCompare(other.visualId));
  return [
    Object.entries(columns).map(([title, field]) =>
      field === 'weight' ? `${ranch.say(title)} (${weightUnit(ranch)})` : ranch.say(title),
    ),
    ...animals.map((animal) => {
      const row: Row = withNames(ranch, { ...animal, deathCauseId: animal.deathCauseIds[0] ?? 0 });
      return Object.values(columns).map((field) => written(row[field]));
    }),
  ];
};

/** A first row of titles, then one row for each record of a kind of activity. */
export const activityTable = (ranch: Ranch, activityTypeId: number): Cell[][] => [
  ['Ear Tag', 'Date', 'Notes'].map((title) => ranch.say(title)),
  ...ranch
    .where('activity', 'activityTypeId', activityTypeId)
    .map(({ animalId, activityDate, notes }) => [
      ranch.names('animal').get(animalId) ?? '',
      written(activityDate),
      notes,
    ]),
];
