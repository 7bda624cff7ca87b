import type { NumberFormat } from '@/platform/deviceNumberFormat';
import { withCommas } from './numbers';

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
