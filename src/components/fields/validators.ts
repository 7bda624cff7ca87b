import { fillPlaceholders } from '@/localization/fillPlaceholders';
import type { Translate, TranslationKey } from '@/localization/translationKey';
import { isAmount } from '@/utils/numbers';
import { EMAIL_REGEX } from '@/utils/validationPatterns';

/** The key of what is wrong, with the figure that its text has a "$" for. */
export type ValidationError = TranslationKey | readonly [key: TranslationKey, figure: number];

/**
 * What is wrong with a value, or nothing. Whatever a field holds is checked as a text; the form's
 * other values stand beside it.
 */
export type Validator = (
  value: string,
  values: Readonly<Record<string, unknown>>,
) => ValidationError | undefined;

/** What is wrong, in words. */
export function validationMessage(t: Translate, fault: ValidationError) {
  const [key, figure] = typeof fault === 'string' ? [fault] : fault;
  return fillPlaceholders(t(key), figure);
}

export const requiredWithMessage =
  (message: TranslationKey): Validator =>
  (value) =>
    /\S/.test(value) ? undefined : message;

export const required = requiredWithMessage('REQUIRED');

/** An empty field breaks no pattern; whether it may be empty is another question. */
export const matchesPattern =
  (pattern: RegExp, message: TranslationKey): Validator =>
  (value) =>
    value === '' || pattern.test(value) ? undefined : message;

/** An amount's field holds what it can't read just as it was typed. */
export const isReadableAmount: Validator = (value) =>
  value === '' || isAmount(value) ? undefined : 'AMOUNT_NOT_CLEAR';

export const minLength =
  (length: number, message: TranslationKey): Validator =>
  (value) =>
    value.length >= length ? undefined : message;

/** An empty field is not too short. */
export const minLengthUnlessEmpty =
  (length: number): Validator =>
  (value) =>
    value === '' || value.length >= length ? undefined : ['MIN_LIMIT_MESSAGE', length];

export const sameAsField =
  (other: string, message: TranslationKey): Validator =>
  (value, values) =>
    value === values[other] ? undefined : message;

export const validEmail = matchesPattern(EMAIL_REGEX, 'EMAIL_REQUIRED');

/** Nobody has the number 0: a list that holds it has no choice yet. */
const asText = (value: unknown) =>
  value instanceof Date ? value.toISOString() : value ? String(value) : '';

/** The first thing that is wrong. */
export const findValidationError = (
  checks: readonly Validator[],
  value: unknown,
  values: Readonly<Record<string, unknown>>,
) => {
  const text = asText(value);
  for (const check of checks) {
    const fault = check(text, values);
    if (fault) return fault;
  }
  return undefined;
};
