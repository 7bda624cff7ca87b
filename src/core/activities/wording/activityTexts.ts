import {
  ACTIVITY_TYPE_ID,
  type ActivityKind,
  findActivityKindById,
} from '@/constants/activityKinds';
import type { ListKind } from '@/constants/choiceLists';
import type { Row } from '@/database/createTableManager';
import {
  type Translate,
  type TranslationKey,
  toTranslationKey,
} from '@/localization/translationKey';
import type { Activity, ActivityType, Animal } from '@/store/recordTypes';
import { formatDate } from '@/utils/formatDates';
import { formatMeasure, formatMoney } from '@/utils/numbers';
import { parseJsonOr, separateStringIntoCamelCase } from '@/utils/texts';
import type { WeightAndCurrencyUnits } from '../../animals/animalCardLines';
import type { syncedActivityKindsByName } from '../syncedActivityKinds';

/** A label with its value in the details of an activity, such as "Weight: 250 lbs". */
export interface ActivityDetailLine {
  label: string;
  value?: string;
  /** Animals whose ear tags are shown instead of the text in `value`. */
  animals?: Animal[];
}

type RowOf<Kind extends ActivityKind> = Row<
  (typeof syncedActivityKindsByName)[Kind]['manager']['table']
>;

type Name = (id: number | null) => string | undefined;

/**
 * Functions that return the current name of a record by its id, or `undefined` if the record is not
 * stored.
 */
export interface CurrentRecordNames {
  pasture: Name;
  group: Name;
  worker: Name;
  /** Finds a maintenance type by its server id or its local id. */
  maintenanceType: (id: number | string | null) => string | undefined;
  listValue: (kind: ListKind, id: number | string | null | undefined) => string | undefined;
}

/** The data from which the texts of an activity are written, in addition to its database row. */
export interface ActivityTextSources extends CurrentRecordNames {
  t: Translate;
  units: WeightAndCurrencyUnits;
  /** The number of animals or pastures of the activity. */
  count: number;
  /** The sum of the weights or prices of the activity's animals. */
  total: number;
  /** True if animal weights are written with three decimals, as on the dashboard. */
  threeDecimals?: boolean;
  /** The name of the activity's vendor or customer. */
  agent?: string;
  /** The bulls and the donor cow of a breeding. */
  mates: Animal[];
}

interface KindTexts<Row> {
  /** Returns the summary that a history shows below the name of the activity. */
  line: (row: Row, sources: ActivityTextSources, inAnimalHistory: boolean) => string;
  facts: (row: Row, sources: ActivityTextSources) => (ActivityDetailLine | false)[];
  /** Ending of the activity's name in the history if the activity has several animals. */
  pluralEnding?: string;
}

interface Paid {
  cost: number | null;
  paymentDate: number | null;
}

/** Formats a date. Returns `undefined` for 0, which means that there is no date. */
const formatDay = (time: number | null | undefined) =>
  time && time > 0 ? formatDate(time) : undefined;

const dateFact = (
  label: TranslationKey,
  row: { movementDate: number | null },
  { t }: ActivityTextSources,
) => ({
  label: t(label),
  value: formatDay(row.movementDate),
});

const paymentFacts = (
  { cost, paymentDate }: Paid,
  { t, units, count, agent }: ActivityTextSources,
) => [
  { label: t('COST'), value: cost ? formatMoney(cost * count, units.CurrencyUnit) : undefined },
  { label: t('PAYMENT_DATE'), value: formatDay(paymentDate) },
  { label: t('ACTIVITY_FINANCE_VENDOR'), value: agent },
];

/**
 * Returns the current name of a list value. If the list value is not stored, returns the name that
 * was recorded with the activity.
 */
const currentOrRecordedName = (
  { listValue }: ActivityTextSources,
  kind: ListKind,
  id: number | string | null,
  recorded: string | null,
) => listValue(kind, id) || recorded || undefined;

const calfEarTags = (calves: string | null) =>
  parseJsonOr<{ visualId?: string }[]>(calves, [])
    .flatMap(({ visualId }) => visualId || [])
    .join(', ');

type Weighed = Record<'weight', string | null> & { movementDate: number | null };

/**
 * Writes an animal weight with three decimals, such as "250.000 lbs". `formatMeasure` would write
 * "250 lbs".
 */
const withAllDecimals = (weight: string, unit: string) => `${weight} ${unit}`.trimEnd();

/**
 * Returns the texts for activities with animal weights. They contain the weight of one animal or
 * the average of several.
 */
function weightTexts<Row extends Weighed>(
  dateLabel: TranslationKey,
  weightLabel: TranslationKey,
  averageLabel: TranslationKey,
  /** Formats an animal weight, with three decimals if `threeDecimals` is set. */
  formatWithDecimals: (weight: string, unit: string) => string,
  moreFacts: (row: Row, sources: ActivityTextSources) => ActivityDetailLine[] = () => [],
): KindTexts<Row> {
  const weightFact = ({ t, units, count, total, threeDecimals }: ActivityTextSources) => {
    const weight = total / count;
    return {
      label: t(count > 1 ? averageLabel : weightLabel),
      value: threeDecimals
        ? formatWithDecimals(weight.toFixed(3), units.WeightUnit)
        : formatMeasure(weight, units.WeightUnit),
    };
  };
  return {
    line: (_, sources) => {
      const { label, value } = weightFact(sources);
      return `${label}${sources.t('COLON')} ${value}`;
    },
    facts: (row, sources) => [
      dateFact(dateLabel, row, sources),
      weightFact(sources),
      ...moreFacts(row, sources),
    ],
  };
}

/** Adds the date of the activity to its summary in the history of a single animal. */
const withDateInAnimalHistory = <Row extends Weighed>(
  dateLabel: TranslationKey,
  texts: KindTexts<Row>,
): KindTexts<Row> => ({
  ...texts,
  line(row, sources, inAnimalHistory) {
    const line = texts.line(row, sources, inAnimalHistory);
    const { t } = sources;
    return inAnimalHistory
      ? `${t(dateLabel)}${t('COLON')} ${formatDate(row.movementDate)}\n${line}`
      : line;
  },
});

const udderScoreFact = (
  { udderScoreId }: { udderScoreId: number | null },
  { t, listValue }: ActivityTextSources,
) => ({
  label: t('UDDER_SCORE'),
  value: listValue('UdderScore', udderScoreId),
});

const promotionTexts = (line: TranslationKey): KindTexts<RowOf<'promoteToBull'>> => ({
  line: (_, { t }) => t(line),
  facts: (row, sources) => [dateFact('PROMOTE_DATE', row, sources)],
  pluralEnding: '(s)',
});

interface Moved {
  movementDate: number | null;
  activityContactId: number | null;
  activityPurposeId: string | null;
  activityPurpose: string | null;
}

const movementFacts = (row: Moved, sources: ActivityTextSources, to: string | null | undefined) => [
  { label: sources.t('MOVEMENT_TO'), value: to ?? undefined },
  dateFact('MOVEMENT_DATE', row, sources),
  { label: sources.t('MOVEMENT_BY'), value: sources.worker(row.activityContactId) },
  {
    label: sources.t('PURPOSE'),
    value: currentOrRecordedName(
      sources,
      'ActivityPurpose',
      row.activityPurposeId,
      row.activityPurpose,
    ),
  },
];

const movementSummary = (
  { t }: ActivityTextSources,
  to: string | null | undefined,
  from?: string | null | false,
) => [t('MOVE_TO'), to || t('UNKNOWN'), ...(from ? [t('FROM'), from] : [])].join(' ');

const NATURAL = 1;
const IVF = 3;
const PREGNANT = 3;
const ULTRASOUND = 2;
const BLOOD = 4;
const PROGESTERONE = 2;

/**
 * Translates the name of an option that the user has chosen. Activities contain these names in
 * English.
 */
const translateName = ({ t }: ActivityTextSources, text: string | null) =>
  text ? t(toTranslationKey(text)) : undefined;

/**
 * The texts of all activities that have their own columns. Other activities consist of a form;
 * `getLabelledFormAnswers` returns their texts.
 */
const textsByKind: { [Kind in ActivityKind]?: KindTexts<RowOf<Kind>> } = {
  pastureMovement: {
    line: (row, sources, inAnimalHistory) =>
      movementSummary(
        sources,
        sources.pasture(row.pastureId) ?? row.pasture,
        inAnimalHistory &&
          row.previousPastureId !== 0 &&
          (sources.pasture(row.previousPastureId) ?? row.previousPastureName),
      ),
    facts: (row, sources) =>
      movementFacts(row, sources, sources.pasture(row.pastureId) ?? row.pasture),
  },
  groupMovement: {
    line: (row, sources, inAnimalHistory) =>
      movementSummary(
        sources,
        sources.group(row.groupId) ?? row.group,
        inAnimalHistory && row.previousGroupName,
      ),
    facts: (row, sources) => movementFacts(row, sources, sources.group(row.groupId) ?? row.group),
  },
  weightMeasurement: weightTexts('ACTIVITY_DATE', 'WEIGHT', 'AVERAGE_WEIGHT', formatMeasure),
  weaning: withDateInAnimalHistory(
    'WEANED_ON',
    weightTexts<RowOf<'weaning'>>(
      'WEANING_DATE',
      'WEANING_WEIGHT',
      'AVERAGE_WEANING_WEIGHT',
      withAllDecimals,
      (row, sources) => [udderScoreFact(row, sources)],
    ),
  ),
  yearling: withDateInAnimalHistory(
    'YEARLING_DATE',
    weightTexts('YEARLING_DATE', 'YEARLING_WEIGHT', 'AVERAGE_YEARLING_WEIGHT', withAllDecimals),
  ),
  sale: {
    line: (_, { t, units, count, total }) =>
      `${t(count > 1 ? 'TOTAL_SALE_PRICE' : 'SALE_PRICE')}${t('COLON')} ${formatMoney(total, units.CurrencyUnit)}`,
    facts: (row, sources) => [
      dateFact('ACTIVITY_DATE', row, sources),
      {
        label: sources.t(sources.count > 1 ? 'TOTAL_SALE_PRICE' : 'SALE_PRICE'),
        value: formatMoney(sources.total, sources.units.CurrencyUnit),
      },
      { label: sources.t('SOLD_TO'), value: sources.agent || row.soldTo || undefined },
    ],
  },
  breeding: {
    line: (row, sources) =>
      [
        translateName(sources, row.breedingMethod),
        sources.t('BREEDING_TO_BULL'),
        parseJsonOr<string[]>(row.bullVisualId, []).join(', ') || sources.t('UNKNOWN'),
      ].join(' '),
    facts: (row, sources) => {
      const { t, mates } = sources;
      const method = row.breedingMethodId;
      const bulls = parseJsonOr<number[]>(row.bull, []);
      return [
        { label: t('METHOD'), value: translateName(sources, row.breedingMethod) },
        dateFact('BREEDING_DATE', row, sources),
        Boolean(row.semenContainer) && {
          label: t('CONTAINER'),
          value: currentOrRecordedName(
            sources,
            'SemenContainer',
            row.semenContainerId,
            row.semenContainer,
          ),
        },
        method === NATURAL && { label: t('END_DATE'), value: formatDay(row.endDate) },
        method === IVF && {
          label: t('DONOR_COW'),
          value: row.donorCowVisualId ?? undefined,
          animals: mates.filter(({ sv_id }) => sv_id === row.donorCow),
        },
        method !== NATURAL && {
          label: t('NAME_TECHNICIAN'),
          value: row.technicianName ?? undefined,
        },
        {
          label: t('BULL'),
          value: parseJsonOr<string[]>(row.bullVisualId, []).join(', '),
          animals: mates.filter(({ sv_id }) => bulls.includes(sv_id)),
        },
        ...paymentFacts({ cost: row.cost, paymentDate: row.paymentDate }, sources),
      ];
    },
  },
  pregnancyCheck: {
    line: (row, sources) =>
      [
        `${sources.t('FOUND')}${sources.t('COLON')}`,
        translateName(sources, row.result),
        sources.t('THROUGH'),
        translateName(sources, row.pregnancyCheckMethod),
      ].join(' '),
    facts: (row, sources) => {
      const { t } = sources;
      const method = row.pregnancyCheckMethodId;
      return [
        { label: t('METHOD'), value: translateName(sources, row.pregnancyCheckMethod) },
        dateFact('CHECK_DATE', row, sources),
        { label: t('RESULT'), value: translateName(sources, row.result) },
        row.resultId === PREGNANT && {
          label: t('PRAGNENCY_DURATION'),
          value: formatDay(row.pregnancyDuration),
        },
        method === ULTRASOUND && {
          label: t('SEX_IDENTIFIED'),
          value: translateName(sources, row.sexIdentified),
        },
        method === BLOOD && { label: t('TEST_NAME'), value: translateName(sources, row.bloodTest) },
        method === BLOOD &&
          row.bloodTestId === PROGESTERONE && {
            label: t('PROGESTERONE_LEVEL'),
            value: row.progesteroneLevel ?? undefined,
          },
      ];
    },
  },
  calving: {
    line: (row, { t }) => `${t('VISUAL_ID')}${t('COLON')} ${calfEarTags(row.calves) || t('NA')}`,
    facts: (row, sources) => [
      dateFact('CALVING_DATE', row, sources),
      { label: sources.t('CALF_VISUAL_ID'), value: calfEarTags(row.calves) },
      {
        label: sources.t('BIRTHING_EASE'),
        value: sources.listValue('BirthingEase', row.birthingEaseId),
      },
      udderScoreFact(row, sources),
    ],
  },
  deadAnimal: {
    line(row, sources, inAnimalHistory) {
      const { t } = sources;
      const label = inAnimalHistory ? t('DEATH_DUE_TO') : `${t('CAUSE_OF_DEATH')}${t('COLON')}`;
      return `${label} ${currentOrRecordedName(sources, 'DeathCause', row.causeOfDeathId, row.causeOfDeath) ?? t('NA')}`;
    },
    facts: (row, sources) => [
      dateFact('DEATH_DATE', row, sources),
      {
        label: sources.t('CAUSE_OF_DEATH'),
        value: currentOrRecordedName(sources, 'DeathCause', row.causeOfDeathId, row.causeOfDeath),
      },
    ],
  },
  castration: {
    line: (row, sources) =>
      `${sources.t('CASTRATED_USING')}${sources.t('COLON')} ${translateName(sources, row.activityCastrationType) ?? sources.t('NA')}`,
    facts: (row, sources) => [
      dateFact('CASTRATION_DATE', row, sources),
      {
        label: sources.t('CASTRATION_TYPE'),
        value: translateName(sources, row.activityCastrationType),
      },
      { label: sources.t('CASTRATED_BY'), value: sources.worker(row.activityContactId) },
    ],
  },
  promoteToBull: promotionTexts('PROMOTE_TO_BULL_HISTORY_DESCRIPTION'),
  promoteToCow: promotionTexts('PROMOTE_TO_COW_HISTORY_DESCRIPTION'),
  pastureMaintenance: {
    line: () => '',
    facts: (row, sources) => [
      { label: sources.t('MAINTENANCE_START_DATE'), value: formatDay(row.maintenanceStartDate) },
      { label: sources.t('MAINTENANCE_END_DATE'), value: formatDay(row.maintenanceEndDate) },
      {
        label: sources.t('MAINTENANCE_TYPE'),
        value: sources.maintenanceType(row.maintenanceTypeId || row.maintenanceTypeLocalId),
      },
      ...paymentFacts({ cost: row.maintenanceCost, paymentDate: row.paymentDate }, sources),
    ],
  },
};

/**
 * Returns the functions that write the texts of an activity, or `undefined` if the activity
 * consists of a form.
 */
export const getActivityTextFunctions = ({ activityTypeId }: Pick<Activity, 'activityTypeId'>) => {
  const kind = findActivityKindById(activityTypeId)?.kind;
  return kind && (textsByKind[kind] as KindTexts<Activity> | undefined);
};

/**
 * Returns the translated name of an activity, such as "Weight Measurement". The history passes the
 * number of animals as `count`.
 */
export const activityName = (
  { activityTypeId, activityType }: Pick<Activity, 'activityTypeId' | 'activityType'>,
  t: Translate,
  types: readonly ActivityType[],
  count = 1,
) => {
  const kind = findActivityKindById(activityTypeId);
  if (kind) {
    const ending = count > 1 && textsByKind[kind.kind]?.pluralEnding;
    return `${t(kind.nameKey)}${ending || ''}`;
  }
  // Pulled activities contain only the English name of their type. The type contains the translation
  // key.
  const key = types.find(({ sv_id }) => sv_id === activityTypeId)?.name ?? activityType;
  const name = t(toTranslationKey(key));
  return name === key ? separateStringIntoCamelCase(name) : name;
};

interface ActivityTotals {
  count: number;
  total: number;
}

/**
 * Returns a short summary of an activity, for all of its animals together. In the history of a single
 * animal, the summary says more, such as the previous pasture or the date of the weaning.
 */
export function getActivitySummary(
  row: Activity,
  totals: ActivityTotals,
  sources: Omit<ActivityTextSources, keyof ActivityTotals | 'mates' | 'agent'>,
  inAnimalHistory = false,
): string {
  if ('activityFormData' in row) {
    if (row.activityTypeId !== ACTIVITY_TYPE_ID.treatment) return '';
    const name = row.activityFormData?.find(({ dataKey }) => dataKey === 'TreatmentName');
    return `${name?.dataValue ?? ''} ${sources.t('PERFORMED')}`.trim();
  }
  return (
    getActivityTextFunctions(row)?.line(
      row,
      { ...sources, ...totals, mates: [] },
      inAnimalHistory,
    ) ?? ''
  );
}
