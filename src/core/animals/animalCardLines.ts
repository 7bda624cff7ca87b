import { ownerShipIds } from '@/constants/serverIds';
import type { FormEntry } from '@/database/tables/jsonTypes';
import { fillPlaceholders } from '@/localization/fillPlaceholders';
import { type Translate, toTranslationKey } from '@/localization/translationKey';
import type { ActivityType, Animal, Pasture } from '@/store/rows';
import { calculateAge, type DateValue, formatDate } from '@/utils/dates';
import { formatMeasure, formatMoney } from '@/utils/numbers';
import { stringIsEmpty } from '@/utils/texts';

/**
 * The facts that help to choose animals for an activity. Which they are comes from the back end with
 * each type of activity.
 */
interface CardLine {
  icon?: string;
  /** Key of the label; the text of the field `labelsValue` goes before it. */
  labels?: string;
  labelsValue?: string;
  /** The field that holds the value, or the answers of a form that do; else the whole animal is read. */
  value?: string;
  jsonKey?: string[] | null;
  /** Names one of `formats`. */
  func?: string;
  additional?: string;
  /** 1 in lists, 2 on the dashboard, 3 in both. */
  display?: string | number | null;
}

interface AnimalCardLine {
  icon?: string;
  label: string;
  text: string;
}

type Shown = Partial<Animal> & {
  pastureObj?: Pasture;
  activityFormData?: FormEntry[] | null;
  activityDate?: number | null;
  weightDate?: number | null;
};
/** How the ranch writes its figures. */
export type Units = Readonly<Record<'WeightUnit' | 'CurrencyUnit', string>>;
type Card = Record<string, unknown>;
type Format = (value: never, units: Units, t: Translate) => { label?: string; value?: string };

const weights = [
  ['weight', 'WEIGHT', ({ weightDate }: Shown) => weightDate],
  ['yearlingWeight', 'YEARLING_WEIGHT', ({ yearlingDate }: Shown) => yearlingDate],
  ['weaningWeight', 'WEANING_WEIGHT', ({ weaningDate }: Shown) => weaningDate],
  ['birthWeight', 'BIRTH_WEIGHT', ({ birthDate }: Shown) => birthDate],
] as const;

/** The first of these weights that is known, with its day. */
const weighed =
  (...fields: readonly (typeof weights)[number][]): Format =>
  (animal: Shown, { WeightUnit }, t) => {
    const [known] = fields.filter(([field]) => Number(animal[field]) > 0);
    const [first] = fields;
    if (!known)
      return { label: t(fields.length > 1 || !first ? 'WEIGHT' : first[1]), value: t('NA') };
    const [field, label, dateOf] = known;
    const date = dateOf(animal);
    const weight = formatMeasure(animal[field], WeightUnit);
    return {
      label: t(label),
      value: date ? fillPlaceholders(t('WEIGHT_ON_DAY'), weight, formatDate(date)) : weight,
    };
  };

const anyWeight = weighed(...weights);
const currentWeight = weighed(weights[0]);
const day = (value: DateValue) => ({ value: stringIsEmpty(value) ? '' : formatDate(value) });

const formats: Record<string, Format> = {
  getWeightCattle: anyWeight,
  getYearlingWeightSmartCard: anyWeight,
  getWeaningWeightSmartCard: anyWeight,
  getCurrentWeightSmartCard: currentWeight,
  getBirthWeightSmartCard: weighed(weights[3]),
  calculateAge: (birth: DateValue, _, t) => ({ value: calculateAge(birth, new Date(), t) }),
  activityDateFormat: day,
  activityDateFormatToLocalTime: day,
  getOwnerShipSmartCard(animal: Animal, { CurrencyUnit }, t) {
    const { animalOwnershipTypeId, purchaseDate, purchasePrice, ownersName } = animal;
    if (animalOwnershipTypeId === ownerShipIds.Raised) return { value: ownersName || t('NA') };
    if (animalOwnershipTypeId !== ownerShipIds.Purchased) return {};
    const bought = purchaseDate ? formatDate(purchaseDate) : t('NA');
    const price = Number(purchasePrice) > 0 && formatMoney(purchasePrice, CurrencyUnit);
    return { value: price ? `${bought}  |  ${price}` : bought };
  },
};

function formatted(name: string, value: unknown, units: Units, t: Translate) {
  try {
    const format = Object.hasOwn(formats, name) ? formats[name] : undefined;
    if (!format) throw new Error(`Function '${name}' is not defined`);
    return format(value as never, units, t);
  } catch (failure) {
    console.log('A line of an animal’s card cannot be written', failure);
    return {};
  }
}

/** What a filled form says to the first of these questions that it knows. */
const findAnswer = (answers: readonly FormEntry[] | null | undefined, keys: string[]) =>
  answers?.find(({ dataKey }) => keys.includes(dataKey))?.dataValue;

/** Everything that a line can name, answers of the latest form included. */
function cardOf(animal: Shown): Card {
  const answers = (animal.activityFormData ?? []).map(({ dataKey, dataValue }) => [
    dataKey.replace(/Name$/, ''),
    dataValue,
  ]);
  return { ...animal, pastureName: animal.pastureObj?.name, ...Object.fromEntries(answers) };
}

const places = { list: ['1', '3', ''], dashboard: ['2', '3'] };

/** What an animal's card tells where somebody chooses for this type of activity. */
export function animalCardLines(
  animal: Shown,
  type: Pick<ActivityType, 'smartCard'> | undefined,
  units: Units,
  t: Translate,
  place: keyof typeof places = 'list',
): AnimalCardLine[] {
  const card = cardOf(animal);
  const read = (field: string | undefined) => (field ? card[field] : undefined);
  const lines = Array.isArray(type?.smartCard) ? (type.smartCard as CardLine[]) : [];
  const tellsWeight = lines.some(({ func }) =>
    [anyWeight, currentWeight].includes(formats[func ?? ''] as Format),
  );
  return lines
    .filter(({ display }) => places[place].includes(String(display ?? '')))
    .flatMap(({ icon, labels, labelsValue, value, jsonKey, func, additional }) => {
      const label = String(read(labelsValue) || (labels && t(toTranslationKey(labels))) || '');
      if (!label && !icon) return [];
      // The weight says itself when it was taken.
      if (tellsWeight && value === 'activityDate' && animal.activityDate === animal.weightDate)
        return [];
      const given = jsonKey?.length
        ? (findAnswer(animal.activityFormData, jsonKey) ?? t('NA'))
        : value
          ? read(value)
          : card;
      const result =
        func && !stringIsEmpty(given)
          ? formatted(func, given, units, t)
          : { value: stringIsEmpty(given) ? '' : String(given) };
      const more = result.value && read(additional);
      return {
        icon,
        label: label || result.label || '',
        text: [result.value || t(toTranslationKey('N/A')), more].filter(Boolean).join('  |  '),
      };
    });
}
