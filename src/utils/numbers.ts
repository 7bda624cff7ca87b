import { stringIsEmpty } from './isFalsyOrBlankValue';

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

export const withCommas = (figure: string) =>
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
