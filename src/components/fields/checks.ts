import type { TranslationKey } from '@/localization/translationKey';
import { EMAIL_REGEX } from '@/utils/patterns';

/** The key of what is wrong with a value, or nothing. The form's other values stand beside it. */
export type Check = (
  value: string,
  values: Record<string, string | undefined>,
) => TranslationKey | undefined;

export const required: Check = (value) => (/\S/.test(value) ? undefined : 'REQUIRED');

export const matches =
  (pattern: RegExp, message: TranslationKey): Check =>
  (value) =>
    pattern.test(value) ? undefined : message;

export const minLength =
  (length: number, message: TranslationKey): Check =>
  (value) =>
    value.length >= length ? undefined : message;

export const sameAs =
  (other: string, message: TranslationKey): Check =>
  (value, values) =>
    value === values[other] ? undefined : message;

export const email = matches(EMAIL_REGEX, 'EMAIL_REQUIRED');

/** The first thing that is wrong. */
export const faultOf = (checks: readonly Check[], ...given: Parameters<Check>) => {
  for (const check of checks) {
    const fault = check(...given);
    if (fault) return fault;
  }
  return undefined;
};
