import { required, requiredWithMessage, type Validator } from '@/components/fields/validators';
import type { TranslationKey } from '@/localization/translationKey';
import { getDate } from '@/utils/dates';

// Fields that many kinds of activity share.

/** The day on which it was done, named like its text. */
export const dateField = <Name extends TranslationKey>(name: Name, message?: TranslationKey) => ({
  name,
  label: name as TranslationKey,
  control: 'date' as const,
  required: true,
  checks: [message ? requiredWithMessage(message) : required],
});

/** For the last day of what may take several, by the field that holds the first. */
export const notEarlierThan =
  (start: string): Validator =>
  (end, values) =>
    end && getDate(new Date(end)) < getDate(values[start] as Date) ? 'ENDS_TOO_EARLY' : undefined;

export const notesField = {
  name: 'NOTES',
  label: 'NOTES',
  placeholder: 'NOTES_PLACEHOLDER',
  control: 'notes',
} as const;
