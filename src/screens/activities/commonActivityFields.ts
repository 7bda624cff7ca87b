import { required, requiredWithMessage, type Validator } from '@/components/fields/validators';
import type { TranslationKey } from '@/localization/translationKey';
import { getDate } from '@/utils/dateArithmetic';

/**
 * Returns a required date field for a form. The name of the field is also the translation key of
 * its label.
 */
export const createDateField = <Name extends TranslationKey>(
  name: Name,
  message?: TranslationKey,
) => ({
  name,
  label: name as TranslationKey,
  control: 'date' as const,
  required: true,
  checks: [message ? requiredWithMessage(message) : required],
});

/** Returns a validator that rejects dates before the date in the form field `start`. */
export const rejectDatesBeforeField =
  (start: string): Validator =>
  (end, values) =>
    end && getDate(new Date(end)) < getDate(values[start] as Date) ? 'ENDS_TOO_EARLY' : undefined;

export const notesField = {
  name: 'NOTES',
  label: 'NOTES',
  placeholder: 'NOTES_PLACEHOLDER',
  control: 'notes',
} as const;
