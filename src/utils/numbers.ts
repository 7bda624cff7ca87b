import { stringIsEmpty } from './texts';

/** Computing leaves traces such as 10.200000000000001, which nobody has typed. */
export const withoutTraces = (result: number) => Number(result.toFixed(9));

/** For display: commas between thousands, at most three decimals, cut and not rounded. */
export function numberCommaValue(value: unknown): string {
  if (stringIsEmpty(value)) return '0';
  const plain = typeof value === 'number' ? withoutTraces(value) : value;
  const [whole = '', decimals = ''] = String(plain).split('.');
  const tail = Number(decimals) > 0 ? `.${decimals.slice(0, 3)}` : '';
  return whole.replace(/\B(?=(\d{3})+(?!\d))/g, ',') + tail;
}

/** What an amount's field shows while someone types. */
export function formatAmount<Text extends string | null | undefined>(text: Text) {
  if (text == null) return text as Extract<Text, null | undefined>;
  const [whole = '', decimals] = text.replace(/[^\d.]/g, '').split('.');
  const tail = decimals === undefined ? '' : `.${decimals}`;
  return whole.replace(/^0+(?=\d)/, '').replace(/\B(?=(\d{3})+$)/g, ',') + tail;
}

const THOUSANDS = /^-?[1-9]\d{0,2}(,\d{3})+(\.\d*)?$/;

/**
 * A typed amount in plain digits. A comma stands between thousands, as in "1,250", or it is the
 * decimal point of the keypads of many languages, as in "12,5".
 */
export function plainAmount(text: string) {
  const typed = text.trim();
  return THOUSANDS.test(typed) ? typed.replaceAll(',', '') : typed.replace(',', '.');
}

/**
 * What an amount's field holds after a key or a paste: the digits that it shows. Where commas stood between
 * thousands before, only one that was just typed at the end is a decimal point.
 */
export function typedAmount(typed: string, shown: string) {
  const point = typed.endsWith(',') && !shown.endsWith(',') && typed.length > shown.length;
  const plain = shown.includes(',')
    ? (point ? `${typed.slice(0, -1)}.` : typed).replaceAll(',', '')
    : plainAmount(typed);
  return plain.replace(/^0+(?=\d)/, '');
}

/** Amounts in short; thousand millions are marked T. */
export function nFormatter(value: number) {
  for (const [unit, mark] of [
    [1e9, 'T'],
    [1e6, 'M'],
    [1e3, 'K'],
  ] as const) {
    if (value >= unit) return `${Math.floor((value / unit) * 100) / 100}${mark}`;
  }
  return String(value);
}

/** The dollar sign stands before an amount, every other unit after it. */
function inCurrency(figure: string, unit: string | null | undefined) {
  if (unit !== '$') return `${figure} ${unit ?? ''}`.trimEnd();
  return figure.startsWith('-') ? `-$${figure.slice(1)}` : `$${figure}`;
}

/** An amount of money: `money(1250, '$')` is "$1,250". */
export const money = (amount: unknown, unit: string | null | undefined) =>
  inCurrency(numberCommaValue(amount), unit);

/** The same where there is little room: "$1.25K" */
export const moneyInShort = (amount: number, unit: string | null | undefined) =>
  inCurrency(nFormatter(amount), unit);

/** A weight or an area: `measure(1250, 'lbs')` is "1,250 lbs". */
export const measure = (amount: unknown, unit: string | null | undefined) =>
  `${numberCommaValue(amount)} ${unit ?? ''}`.trimEnd();

/** The serial numbers of animals. */
export const formatNumberToFourDigits = (value: number) => String(value).padStart(4, '0');

export const isInteger = (text: unknown) => typeof text === 'string' && /^-?\d+$/.test(text.trim());
