import { isThere, required } from '@/components/fields/checks';
import type { TranslationKey } from '@/localization/translationKey';

// Fields that many kinds of activity share.

/** The day on which it was done, named like its text. */
export const doneOn = <Name extends TranslationKey>(name: Name, message?: TranslationKey) => ({
  name,
  label: name as TranslationKey,
  control: 'date' as const,
  required: true,
  checks: [message ? isThere(message) : required],
});

export const notes = {
  name: 'NOTES',
  label: 'NOTES',
  placeholder: 'NOTES_PLACEHOLDER',
  control: 'notes',
} as const;
