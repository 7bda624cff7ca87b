import type { NumberFormat } from '@/platform/deviceNumberFormat';
import { stringIsEmpty } from './texts';

/** Removes the tiny errors of computed numbers: 10.200000000000001 becomes 10.2. */
export const removeFloatError = (result: number) => Number(result.toFixed(9));

/**
 * Shortens a number to at most three decimals, without rounding. If all decimals are 0, they are
 * removed.
 */
export function truncateToThreeDecimals(value: unknown): string {
  const number = typeof value === 'number' ? removeFloatError(value) : value;
  const [whole = '', decimals = ''] = String(number).split('.');
  return Number(decimals) > 0 ? `${whole}.${decimals.slice(0, 3)}` : whole;
}

const withCommas = (figure: string) =>
  figure.replace(/^-?\d+/, (whole) => whole.replace(/\B(?=(\d{3})+$)/g, ','));

/** Formats a number for display, such as "1,250.5". */
export const numberCommaValue = (value: unknown) =>
  stringIsEmpty(value) ? '0' : withCommas(truncateToThreeDecimals(value));

/**
 * Shortens a large amount for display: "K" stands for thousands, "M" for millions, and "T" for
 * thousands of millions.
 */
export function nFormatter(value: number) {
  for (const [unit, suffix] of [
    [1e9, 'T'],
    [1e6, 'M'],
    [1e3, 'K'],
  ] as const) {
    if (value >= unit) return `${Math.floor((value / unit) * 100) / 100}${suffix}`;
  }
  return String(value);
}

/**
 * Adds the currency to an amount of money. The dollar sign stands before the amount, all other
 * currencies after it.
 */
function addCurrency(figure: string, unit: string | null | undefined) {
  if (unit !== '$') return `${figure} ${unit ?? ''}`.trimEnd();
  return figure.startsWith('-') ? `-$${figure.slice(1)}` : `$${figure}`;
}

/** Formats an amount of money: `formatMoney(1250, '$')` is "$1,250". */
export const formatMoney = (amount: unknown, unit: string | null | undefined) =>
  addCurrency(numberCommaValue(amount), unit);

/** Formats an amount of money in a short form, such as "$1.25K". */
export const formatMoneyShort = (amount: number, unit: string | null | undefined) =>
  addCurrency(nFormatter(amount), unit);

/** Formats a weight or an area: `formatMeasure(1250, 'lbs')` is "1,250 lbs". */
export const formatMeasure = (amount: unknown, unit: string | null | undefined) =>
  `${numberCommaValue(amount)} ${unit ?? ''}`.trimEnd();

/**
 * Matches a number with thousands separators, such as "1,250,000". All separators must be the same.
 */
const THOUSANDS = /^[1-9]\d{0,2}([.,\s'’])\d{3}(\1\d{3})*$/;

/**
 * Returns whether a text is an amount in the format in which forms store it: digits, with a point
 * before the decimals.
 */
export const isNormalizedAmount = (text: string) => /^(\d+\.?\d*|\.\d+)$/.test(text);

/** Formats an amount for display, such as "1,250.5". Returns other text unchanged. */
export const formatAmount = (text: string) => (isNormalizedAmount(text) ? withCommas(text) : text);

/**
 * Formats an amount for a text field: with the decimal separator of the device and without
 * thousands separators.
 */
export const formatAmountForInput = (text: string, { decimal }: NumberFormat) =>
  isNormalizedAmount(text) && decimal === ',' ? text.replace('.', ',') : text;

/**
 * Converts an amount that the user has typed to plain digits. Returns `undefined` if the meaning is
 * unclear. If the text contains two different separators, the last one is the decimal point. A
 * repeated separator separates thousands. A single separator is the decimal point, unless the
 * device uses it for thousands and three digits follow.
 */
export function normalizeTypedAmount(
  typed: string,
  { thousands }: NumberFormat,
): string | undefined {
  const text = typed.trim();
  const separators = text.match(/[.,]/g) ?? [];
  const lastSeparator = separators.at(-1) ?? '';
  const separatesThousands = lastSeparator === thousands && /\D\d{3}$/.test(text);
  const hasPoint = separators.length === 1 ? !separatesThousands : new Set(separators).size > 1;
  const end = hasPoint ? text.lastIndexOf(lastSeparator) : text.length;
  const whole = text.slice(0, end);
  const digits = THOUSANDS.test(whole) ? whole.replace(/\D/g, '') : whole;
  const decimals = hasPoint ? `.${text.slice(end + 1)}` : '';
  const number = digits.replace(/^0+(?=\d)/, '') + decimals;
  return isNormalizedAmount(number) ? number : undefined;
}
