import { ACTIVITY_ID, type ActivityKind, activityById } from '@/constants/activities';
import type { ListKind } from '@/constants/listKinds';
import type { Row } from '@/database/tableManager';
import {
  type Translate,
  type TranslationKey,
  toTranslationKey,
} from '@/localization/translationKey';
import type { Activity, Animal } from '@/store/rows';
import { formatDate } from '@/utils/dates';
import { formatMeasure, formatMoney } from '@/utils/numbers';
import { parseJsonOr } from '@/utils/parseJsonOr';
import { separateStringIntoCamelCase } from '@/utils/texts';
import type { Units } from '../../animals/animalCardLines';
import type { kindsByName } from '../syncedKinds';

/** What is read of an opened activity; its name is none of the facts. */
export interface ActivityFact {
  label: string;
  value?: string;
  /** Shown by their tags. */
  animals?: Animal[];
}

type RowOf<Kind extends ActivityKind> = Row<(typeof kindsByName)[Kind]['manager']['table']>;

type Name = (id: number | null) => string | undefined;

/** As they are today; nothing for what is unknown here. */
export interface CurrentNames {
  pasture: Name;
  group: Name;
  worker: Name;
  /** By its number, or by the id that it has on this phone. */
  maintenanceType: (id: number | string | null) => string | undefined;
  listValue: (kind: ListKind, id: number | string | null | undefined) => string | undefined;
}

/** What the words of an activity take from elsewhere. */
export interface TextSources extends CurrentNames {
  t: Translate;
  units: Units;
  /** On how many animals or pastures it was performed, and their weights or prices together. */
  count: number;
  total: number;
  /** Weights are written with three decimals, as the dashboard does; the histories shorten them. */
  threeDecimals?: boolean;
  /** Whom it was paid to or by. */
  agent?: string;
  /** Bulls and donors that its row names. */
  mates: Animal[];
}

interface Wording<Row> {
  /** Its line in a history, below the name of its kind. */
  line: (row: Row, known: TextSources, alone: boolean) => string;
  facts: (row: Row, known: TextSources) => (ActivityFact | false)[];
}

interface Paid {
  cost: number | null;
  paymentDate: number | null;
}

/** Dates of 0 are none. */
const day = (time: number | null | undefined) => (time && time > 0 ? formatDate(time) : undefined);

const dated = (
  label: TranslationKey,
  row: { movementDate: number | null },
  { t }: TextSources,
) => ({
  label: t(label),
  value: day(row.movementDate),
});

const payment = ({ cost, paymentDate }: Paid, { t, units, count, agent }: TextSources) => [
  { label: t('COST'), value: cost ? formatMoney(cost * count, units.CurrencyUnit) : undefined },
  { label: t('PAYMENT_DATE'), value: day(paymentDate) },
  { label: t('ACTIVITY_FINANCE_VENDOR'), value: agent },
];

/** By its present name, or by the one that was recorded. */
const current = (
  { listValue }: TextSources,
  kind: ListKind,
  id: number | string | null,
  recorded: string | null,
) => listValue(kind, id) || recorded || undefined;

const tags = (calves: string | null) =>
  parseJsonOr<{ visualId?: string }[]>(calves, [])
    .flatMap(({ visualId }) => visualId || [])
    .join(', ');

type Weighed = Record<'weight', string | null> & { movementDate: number | null };

/** "250.000 lbs", where `measure` would write "250 lbs". */
const withAllDecimals = (weight: string, unit: string) => `${weight} ${unit}`.trimEnd();

/** Kinds that tell the weight of one animal, or the mean of several. */
function weighed<Row extends Weighed>(
  date: TranslationKey,
  one: TranslationKey,
  mean: TranslationKey,
  /** How the weight is written with its three decimals. */
  written: (weight: string, unit: string) => string,
  more: (row: Row, known: TextSources) => ActivityFact[] = () => [],
): Wording<Row> {
  const weight = ({ t, units, count, total, threeDecimals }: TextSources) => {
    const figure = (total / count).toFixed(3);
    return {
      label: t(count > 1 ? mean : one),
      value: threeDecimals
        ? written(figure, units.WeightUnit)
        : formatMeasure(Number(figure), units.WeightUnit),
    };
  };
  return {
    line: (_, known) => {
      const { label, value } = weight(known);
      return `${label}${known.t('COLON')} ${value}`;
    },
    facts: (row, known) => [dated(date, row, known), weight(known), ...more(row, known)],
  };
}

const udder = (
  { udderScoreId }: { udderScoreId: number | null },
  { t, listValue }: TextSources,
) => ({
  label: t('UDDER_SCORE'),
  value: listValue('UdderScore', udderScoreId),
});

const promoted = (line: TranslationKey): Wording<RowOf<'promoteToBull'>> => ({
  line: (_, { t }) => t(line),
  facts: (row, known) => [dated('PROMOTE_DATE', row, known)],
});

interface Moved {
  movementDate: number | null;
  activityContactId: number | null;
  activityPurposeId: string | null;
  activityPurpose: string | null;
}

const move = (row: Moved, known: TextSources, to: string | null | undefined) => [
  { label: known.t('MOVEMENT_TO'), value: to ?? undefined },
  dated('MOVEMENT_DATE', row, known),
  { label: known.t('MOVEMENT_BY'), value: known.worker(row.activityContactId) },
  {
    label: known.t('PURPOSE'),
    value: current(known, 'ActivityPurpose', row.activityPurposeId, row.activityPurpose),
  },
];

const movedTo = ({ t }: TextSources, to: string | null | undefined, from?: string | null | false) =>
  [t('MOVE_TO'), to || t('UNKNOWN'), ...(from ? [t('FROM'), from] : [])].join(' ');

const NATURAL = 1;
const IVF = 3;
const PREGNANT = 3;
const ULTRASOUND = 2;
const BLOOD = 4;
const PROGESTERONE = 2;

/** Records keep the English names of their choices. */
const said = ({ t }: TextSources, text: string | null) =>
  text ? t(toTranslationKey(text)) : undefined;

/** The kinds that have columns of their own; the others are read from their forms. */
const wordings: { [Kind in ActivityKind]?: Wording<RowOf<Kind>> } = {
  pastureMovement: {
    line: (row, known, alone) =>
      movedTo(
        known,
        known.pasture(row.pastureId) ?? row.pasture,
        alone &&
          row.previousPastureId !== 0 &&
          (known.pasture(row.previousPastureId) ?? row.previousPastureName),
      ),
    facts: (row, known) => move(row, known, known.pasture(row.pastureId) ?? row.pasture),
  },
  groupMovement: {
    line: (row, known, alone) =>
      movedTo(known, known.group(row.groupId) ?? row.group, alone && row.previousGroupName),
    facts: (row, known) => move(row, known, known.group(row.groupId) ?? row.group),
  },
  weightMeasurement: weighed('ACTIVITY_DATE', 'WEIGHT', 'AVERAGE_WEIGHT', formatMeasure),
  weaning: weighed<RowOf<'weaning'>>(
    'WEANING_DATE',
    'WEANING_WEIGHT',
    'AVERAGE_WEANING_WEIGHT',
    withAllDecimals,
    (row, known) => [udder(row, known)],
  ),
  yearling: weighed('YEARLING_DATE', 'YEARLING_WEIGHT', 'AVERAGE_YEARLING_WEIGHT', withAllDecimals),
  sale: {
    line: (_, { t, units, count, total }) =>
      `${t(count > 1 ? 'TOTAL_SALE_PRICE' : 'SALE_PRICE')}${t('COLON')} ${formatMoney(total, units.CurrencyUnit)}`,
    facts: (row, known) => [
      dated('ACTIVITY_DATE', row, known),
      {
        label: known.t(known.count > 1 ? 'TOTAL_SALE_PRICE' : 'SALE_PRICE'),
        value: formatMoney(known.total, known.units.CurrencyUnit),
      },
      { label: known.t('SOLD_TO'), value: known.agent || row.soldTo || undefined },
    ],
  },
  breeding: {
    line: (row, known) =>
      [
        said(known, row.breedingMethod),
        known.t('BREEDING_TO_BULL'),
        parseJsonOr<string[]>(row.bullVisualId, []).join(', ') || known.t('UNKNOWN'),
      ].join(' '),
    facts: (row, known) => {
      const { t, mates } = known;
      const method = row.breedingMethodId;
      const bulls = parseJsonOr<number[]>(row.bull, []);
      return [
        { label: t('METHOD'), value: said(known, row.breedingMethod) },
        dated('BREEDING_DATE', row, known),
        Boolean(row.semenContainer) && { label: t('CONTAINER'), value: row.semenContainer ?? '' },
        method === NATURAL && { label: t('END_DATE'), value: day(row.endDate) },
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
        ...payment({ cost: row.cost, paymentDate: row.paymentDate }, known),
      ];
    },
  },
  pregnancyCheck: {
    line: (row, known) =>
      [
        `${known.t('FOUND')}${known.t('COLON')}`,
        said(known, row.result),
        known.t('THROUGH'),
        said(known, row.pregnancyCheckMethod),
      ].join(' '),
    facts: (row, known) => {
      const { t } = known;
      const method = row.pregnancyCheckMethodId;
      return [
        { label: t('METHOD'), value: said(known, row.pregnancyCheckMethod) },
        dated('CHECK_DATE', row, known),
        { label: t('RESULT'), value: said(known, row.result) },
        row.resultId === PREGNANT && {
          label: t('PRAGNENCY_DURATION'),
          value: day(row.pregnancyDuration),
        },
        method === ULTRASOUND && {
          label: t('SEX_IDENTIFIED'),
          value: said(known, row.sexIdentified),
        },
        method === BLOOD && { label: t('TEST_NAME'), value: said(known, row.bloodTest) },
        method === BLOOD &&
          row.bloodTestId === PROGESTERONE && {
            label: t('PROGESTERONE_LEVEL'),
            value: row.progesteroneLevel ?? undefined,
          },
      ];
    },
  },
  calving: {
    line: (row, { t }) => `${t('VISUAL_ID')}${t('COLON')} ${tags(row.calves) || t('NA')}`,
    facts: (row, known) => [
      dated('CALVING_DATE', row, known),
      { label: known.t('CALF_VISUAL_ID'), value: tags(row.calves) },
      {
        label: known.t('BIRTHING_EASE'),
        value: known.listValue('BirthingEase', row.birthingEaseId),
      },
      udder(row, known),
    ],
  },
  deadAnimal: {
    line: (row, known) =>
      `${known.t('CAUSE_OF_DEATH')}${known.t('COLON')} ${current(known, 'DeathCause', row.causeOfDeathId, row.causeOfDeath) ?? known.t('NA')}`,
    facts: (row, known) => [
      dated('DEATH_DATE', row, known),
      {
        label: known.t('CAUSE_OF_DEATH'),
        value: current(known, 'DeathCause', row.causeOfDeathId, row.causeOfDeath),
      },
    ],
  },
  castration: {
    line: (row, known) =>
      `${known.t('CASTRATED_USING')}${known.t('COLON')} ${said(known, row.activityCastrationType) ?? known.t('NA')}`,
    facts: (row, known) => [
      dated('CASTRATION_DATE', row, known),
      { label: known.t('CASTRATION_TYPE'), value: said(known, row.activityCastrationType) },
      { label: known.t('CASTRATED_BY'), value: known.worker(row.activityContactId) },
    ],
  },
  promoteToBull: promoted('PROMOTE_TO_BULL_HISTORY_DESCRIPTION'),
  promoteToCow: promoted('PROMOTE_TO_COW_HISTORY_DESCRIPTION'),
  pastureMaintenance: {
    line: () => '',
    facts: (row, known) => [
      { label: known.t('MAINTENANCE_START_DATE'), value: day(row.maintenanceStartDate) },
      { label: known.t('MAINTENANCE_END_DATE'), value: day(row.maintenanceEndDate) },
      {
        label: known.t('MAINTENANCE_TYPE'),
        value: known.maintenanceType(row.maintenanceTypeId || row.maintenanceTypeLocalId),
      },
      ...payment({ cost: row.maintenanceCost, paymentDate: row.paymentDate }, known),
    ],
  },
};

/** Of kinds that the back end has invented since, nothing but their forms is known. */
export const textsOfKind = ({ activityTypeId }: Pick<Activity, 'activityTypeId'>) => {
  const kind = activityById(activityTypeId)?.kind;
  return kind && (wordings[kind] as Wording<Activity> | undefined);
};

/** "Weight Measurement" */
export const activityName = (
  { activityTypeId, activityType }: Pick<Activity, 'activityTypeId' | 'activityType'>,
  t: Translate,
) => {
  const known = activityById(activityTypeId);
  if (known) return t(known.nameKey);
  // Recorded here it keeps the key of its name, and a pull brings the name itself.
  const name = t(toTranslationKey(activityType));
  return name === activityType ? separateStringIntoCamelCase(name) : name;
};

interface Done {
  count: number;
  total: number;
}

/** What happened, in a line below its name; several animals together, or one in its own history. */
export function activitySummary(
  row: Activity,
  done: Done,
  from: Omit<TextSources, keyof Done | 'mates' | 'agent'>,
  alone = false,
): string {
  if ('activityFormData' in row) {
    if (row.activityTypeId !== ACTIVITY_ID.treatment) return '';
    const name = row.activityFormData?.find(({ dataKey }) => dataKey === 'TreatmentName');
    return `${name?.dataValue ?? ''} ${from.t('PERFORMED')}`;
  }
  return textsOfKind(row)?.line(row, { ...from, ...done, mates: [] }, alone) ?? '';
}
