import type { FieldDefinition } from '@/components/fields/FormFields';
import { matchesPattern, rejectInvalidEmail, required } from '@/components/fields/validators';
import type { Worker } from '@/store/recordTypes';
import { onlyAlphabetsSpaces } from '@/utils/inputPatterns';

export const workerNameField = {
  name: 'NAME',
  label: 'FULL_NAME',
  placeholder: 'PLACEHOLDER_FULL_NAME',
  maxLength: 25,
  checks: [required, matchesPattern(onlyAlphabetsSpaces, 'ONLY_CHARACTERS')],
} as const satisfies FieldDefinition<{ NAME: string }>;

/**
 * Returns the form field for the e-mail address of a new worker. Rejects the addresses of `people`,
 * who already belong to the ranch.
 */
export const createWorkerEmailField = (
  people: readonly Worker[],
  wasSent: (email: string) => boolean,
) =>
  ({
    name: 'EMAIL',
    label: 'EMAIL',
    placeholder: 'PLACEHOLDER_EMAIL',
    maxLength: 50,
    capitalize: false,
    inputMode: 'email',
    trim: true,
    checks: [
      required,
      rejectInvalidEmail,
      (entered) =>
        !wasSent(entered) &&
        people.some((person) => person.email?.toLowerCase() === entered.toLowerCase())
          ? 'EMAIL_ALREADY_EXISTS'
          : undefined,
    ],
  }) satisfies FieldDefinition<{ EMAIL: string }>;
