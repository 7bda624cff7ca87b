import { fillPlaceholders } from '@/localization/fillPlaceholders';
import type { Translate, TranslationKey } from '@/localization/translationKey';
import { EMAIL_REGEX } from '@/utils/inputPatterns';
import { isNormalizedAmount } from '@/utils/numbers';

/**
 * The translation key of an error message. If the message contains "$", the number in the error
 * replaces this sign.
 */
export type ValidationError = TranslationKey | readonly [key: TranslationKey, number: number];

/**
 * Checks the value of a field, converted to text. Returns an error, or undefined if the value is valid.
 * `values` contains all values of the form.
 */
export type Validator = (
  value: string,
  values: Readonly<Record<string, unknown>>,
) => ValidationError | undefined;

/** Returns the text of a validation error in the user's language. */
export function translateValidationError(t: Translate, error: ValidationError) {
  const [key, number] = typeof error === 'string' ? [error] : error;
  return fillPlaceholders(t(key), number);
}

export const requiredWithMessage =
  (message: TranslationKey): Validator =>
  (value) =>
    /\S/.test(value) ? undefined : message;

export const required = requiredWithMessage('REQUIRED');

/**
 * Checks a value with a regular expression. An empty value is valid; use `required` to reject it.
 */
export const matchesPattern =
  (pattern: RegExp, message: TranslationKey): Validator =>
  (value) =>
    value === '' || pattern.test(value) ? undefined : message;

/** Rejects text that is not a number. `NumericField` leaves such text as it was typed. */
export const rejectInvalidAmount: Validator = (value) =>
  value === '' || isNormalizedAmount(value) ? undefined : 'AMOUNT_NOT_CLEAR';

export const minLength =
  (length: number, message: TranslationKey): Validator =>
  (value) =>
    value.length >= length ? undefined : message;

/** Checks the length of a value. An empty value is valid; use `required` to reject it. */
export const minLengthUnlessEmpty =
  (length: number): Validator =>
  (value) =>
    value === '' || value.length >= length ? undefined : ['MIN_LIMIT_MESSAGE', length];

export const sameAsField =
  (other: string, message: TranslationKey): Validator =>
  (value, values) =>
    value === values[other] ? undefined : message;

export const rejectInvalidEmail = matchesPattern(EMAIL_REGEX, 'EMAIL_REQUIRED');

/**
 * Converts a value to text. The number 0 becomes an empty text, because it means that no list item
 * is selected.
 */
const asText = (value: unknown) =>
  value instanceof Date ? value.toISOString() : value ? String(value) : '';

/** Returns the error of the first check that the value of a field fails. */
export const findValidationError = (
  checks: readonly Validator[],
  value: unknown,
  values: Readonly<Record<string, unknown>>,
) => {
  const text = asText(value);
  for (const check of checks) {
    const error = check(text, values);
    if (error) return error;
  }
  return undefined;
};
