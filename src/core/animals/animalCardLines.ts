import { ownerShipIds } from '@/constants/animals';
import type { FormEntry } from '@/database/tables/jsonColumnContents';
import { fillPlaceholders } from '@/localization/fillPlaceholders';
import { type Translate, toTranslationKey } from '@/localization/translationKey';
import type { ActivityType, Animal, Pasture } from '@/store/recordTypes';
import { calculateAge } from '@/utils/ageAndTimeAgoTexts';
import { formatDate } from '@/utils/formatDates';
import { formatMeasure, formatMoney } from '@/utils/numbers';
import type { DateValue } from '@/utils/parseDates';
import { stringIsEmpty } from '@/utils/texts';

/**
 * A line on an animal's card, which helps users select animals for an activity. The server defines
 * the lines of each activity type.
 */
interface CardLine {
  icon?: string;
  /**
   * The label of the line: `labels` is a translation key. `labelsValue` is the name of an animal's
   * field; if this field has a value, the value replaces the translated label.
   */
  labels?: string;
  labelsValue?: string;
  /**
   * What the line shows: `value` is the name of an animal's field, and `jsonKey` contains keys of
   * values in the animal's latest activity form. Without both, the function `func` gets the whole
   * animal.
   */
  value?: string;
  jsonKey?: string[] | null;
  /** The name of the function in `formats` that converts the value to text. */
  func?: string;
  /** The name of an animal's field whose value is shown after the text of the line. */
  additional?: string;
  /**
   * Where the line is shown: 1 in lists, 2 on the dashboard, 3 in both. A line without `display` is
   * shown in lists.
   */
  display?: string | number | null;
}

interface AnimalCardLine {
  icon?: string;
  label: string;
  text: string;
}

type CardAnimal = Partial<Animal> & {
  pastureObj?: Pasture;
  activityFormData?: FormEntry[] | null;
  activityDate?: number | null;
  weightDate?: number | null;
};
/** The ranch's units of weight and money. */
export type WeightAndCurrencyUnits = Readonly<Record<'WeightUnit' | 'CurrencyUnit', string>>;
type CardValues = Record<string, unknown>;
type Format = (
  value: never,
  units: WeightAndCurrencyUnits,
  t: Translate,
) => { label?: string; value?: string };

const weights = [
  ['weight', 'WEIGHT', ({ weightDate }: CardAnimal) => weightDate],
  ['yearlingWeight', 'YEARLING_WEIGHT', ({ yearlingDate }: CardAnimal) => yearlingDate],
  ['weaningWeight', 'WEANING_WEIGHT', ({ weaningDate }: CardAnimal) => weaningDate],
  ['birthWeight', 'BIRTH_WEIGHT', ({ birthDate }: CardAnimal) => birthDate],
] as const;

/**
 * Returns a function that writes an animal's weight with its date. If the animal has several of the
 * given weights, the first one is used.
 */
const weightFormat =
  (...fields: readonly (typeof weights)[number][]): Format =>
  (animal: CardAnimal, { WeightUnit }, t) => {
    const [available] = fields.filter(([field]) => Number(animal[field]) > 0);
    const [first] = fields;
    if (!available)
      return { label: t(fields.length > 1 || !first ? 'WEIGHT' : first[1]), value: t('NA') };
    const [field, label, dateOf] = available;
    const date = dateOf(animal);
    const weight = formatMeasure(animal[field], WeightUnit);
    return {
      label: t(label),
      value: date ? fillPlaceholders(t('WEIGHT_ON_DAY'), weight, formatDate(date)) : weight,
    };
  };

const anyWeight = weightFormat(...weights);
const currentWeight = weightFormat(weights[0]);
const formatDay = (value: DateValue) => ({ value: stringIsEmpty(value) ? '' : formatDate(value) });

const formats: Record<string, Format> = {
  getWeightCattle: anyWeight,
  getYearlingWeightSmartCard: anyWeight,
  getWeaningWeightSmartCard: anyWeight,
  getCurrentWeightSmartCard: currentWeight,
  getBirthWeightSmartCard: weightFormat(weights[3]),
  calculateAge: (birth: DateValue, _, t) => ({ value: calculateAge(birth, new Date(), t) }),
  activityDateFormat: formatDay,
  activityDateFormatToLocalTime: formatDay,
  getOwnerShipSmartCard(animal: Animal, { CurrencyUnit }, t) {
    const { animalOwnershipTypeId, purchaseDate, purchasePrice, ownersName } = animal;
    if (animalOwnershipTypeId === ownerShipIds.Raised) return { value: ownersName || t('NA') };
    if (animalOwnershipTypeId !== ownerShipIds.Purchased) return {};
    const bought = purchaseDate ? formatDate(purchaseDate) : t('NA');
    const price = Number(purchasePrice) > 0 && formatMoney(purchasePrice, CurrencyUnit);
    return { value: price ? `${bought}  |  ${price}` : bought };
  },
};

function applyFormat(name: string, value: unknown, units: WeightAndCurrencyUnits, t: Translate) {
  try {
    const format = Object.hasOwn(formats, name) ? formats[name] : undefined;
    if (!format) throw new Error(`Function '${name}' is not defined`);
    return format(value as never, units, t);
  } catch (error) {
    console.log('A line of an animal’s card could not be formatted', error);
    return {};
  }
}

/** Returns the first form value whose key is one of `keys`. */
const findAnswer = (answers: readonly FormEntry[] | null | undefined, keys: string[]) =>
  answers?.find(({ dataKey }) => keys.includes(dataKey))?.dataValue;

/**
 * Returns all values of an animal that its card can show, including those of the latest activity
 * form.
 */
function toCardValues(animal: CardAnimal): CardValues {
  const answers = (animal.activityFormData ?? []).map(({ dataKey, dataValue }) => [
    dataKey.replace(/Name$/, ''),
    dataValue,
  ]);
  return { ...animal, pastureName: animal.pastureObj?.name, ...Object.fromEntries(answers) };
}

const displayCodes = { list: ['1', '3', ''], dashboard: ['2', '3'] };

/**
 * Returns the lines of an animal's card for an activity type, in the animal list or on the
 * dashboard.
 */
export function getAnimalCardLines(
  animal: CardAnimal,
  type: Pick<ActivityType, 'smartCard'> | undefined,
  units: WeightAndCurrencyUnits,
  t: Translate,
  place: keyof typeof displayCodes = 'list',
): AnimalCardLine[] {
  const values = toCardValues(animal);
  const read = (field: string | undefined) => (field ? values[field] : undefined);
  const lines = Array.isArray(type?.smartCard) ? (type.smartCard as CardLine[]) : [];
  const showsWeight = lines.some(({ func }) =>
    [anyWeight, currentWeight].includes(formats[func ?? ''] as Format),
  );
  return lines
    .filter(({ display }) => displayCodes[place].includes(String(display ?? '')))
    .flatMap(({ icon, labels, labelsValue, value, jsonKey, func, additional }) => {
      const label = String(read(labelsValue) || (labels && t(toTranslationKey(labels))) || '');
      if (!label && !icon) return [];
      // Leaves out the activity's date if the line with the weight already shows this date.
      if (showsWeight && value === 'activityDate' && animal.activityDate === animal.weightDate)
        return [];
      const rawValue = jsonKey?.length
        ? (findAnswer(animal.activityFormData, jsonKey) ?? t('NA'))
        : value
          ? read(value)
          : values;
      const result =
        func && !stringIsEmpty(rawValue)
          ? applyFormat(func, rawValue, units, t)
          : { value: stringIsEmpty(rawValue) ? '' : String(rawValue) };
      const additionalValue = result.value && read(additional);
      return {
        icon,
        label: label || result.label || '',
        text: [result.value || t(toTranslationKey('N/A')), additionalValue]
          .filter(Boolean)
          .join('  |  '),
      };
    });
}
