import type { NumberFormat } from '@/platform/numberFormat';
import { stringIsEmpty } from './texts';

/** Computing leaves traces such as 10.200000000000001, which nobody has typed. */
export const removeFloatError = (result: number) => Number(result.toFixed(9));

/** At most three decimals, cut and not rounded, and none that only say 0. */
export function truncateDecimals(value: unknown): string {
  const plain = typeof value === 'number' ? removeFloatError(value) : value;
  const [whole = '', decimals = ''] = String(plain).split('.');
  return Number(decimals) > 0 ? `${whole}.${decimals.slice(0, 3)}` : whole;
}

const withCommas = (figure: string) =>
  figure.replace(/^-?\d+/, (whole) => whole.replace(/\B(?=(\d{3})+$)/g, ','));

/** For display: "1,250.5" */
export const numberCommaValue = (value: unknown) =>
  stringIsEmpty(value) ? '0' : withCommas(truncateDecimals(value));

/** Whether this is an amount as forms hold it: plain digits, with a point before the decimals. */
export const isAmount = (text: string) => /^(\d+\.?\d*|\.\d+)$/.test(text);

/** What an amount's field shows to those who read it. What is no amount stays as it was typed. */
export const formatAmount = (text: string) => (isAmount(text) ? withCommas(text) : text);

/** What it shows to those who type: the digits with the device's own sign, and nothing between them. */
export const toTypedAmount = (text: string, { decimal }: NumberFormat) =>
  isAmount(text) && decimal === ',' ? text.replace('.', ',') : text;

/** Groups of three digits with the same sign between them all. */
const THOUSANDS = /^[1-9]\d{0,2}([.,\s'’])\d{3}(\1\d{3})*$/;

/**
 * The amount that somebody has typed, in plain digits; nothing where that isn't certain. Of two
 * different signs the last is the decimal point. One that stands several times parts thousands. A
 * lone one is the decimal point, unless the device parts thousands by it and three digits follow.
 */
export function parseAmount(typed: string, { thousands }: NumberFormat): string | undefined {
  const text = typed.trim();
  const signs = text.match(/[.,]/g) ?? [];
  const last = signs.at(-1) ?? '';
  const partsThousands = last === thousands && /\D\d{3}$/.test(text);
  const hasPoint = signs.length === 1 ? !partsThousands : new Set(signs).size > 1;
  const end = hasPoint ? text.lastIndexOf(last) : text.length;
  const whole = text.slice(0, end);
  const digits = THOUSANDS.test(whole) ? whole.replace(/\D/g, '') : whole;
  const decimals = hasPoint ? `.${text.slice(end + 1)}` : '';
  const plain = digits.replace(/^0+(?=\d)/, '') + decimals;
  return isAmount(plain) ? plain : undefined;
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
export const formatMoney = (amount: unknown, unit: string | null | undefined) =>
  inCurrency(numberCommaValue(amount), unit);

/** The same where there is little room: "$1.25K" */
export const formatMoneyShort = (amount: number, unit: string | null | undefined) =>
  inCurrency(nFormatter(amount), unit);

/** A weight or an area: `measure(1250, 'lbs')` is "1,250 lbs". */
export const formatMeasure = (amount: unknown, unit: string | null | undefined) =>
  `${numberCommaValue(amount)} ${unit ?? ''}`.trimEnd();

/** The serial numbers of animals. */
export const formatNumberToFourDigits = (value: number) => String(value).padStart(4, '0');

export const isInteger = (text: unknown) => typeof text === 'string' && /^-?\d+$/.test(text.trim());
