import type { Field } from '@/components/fields/Fields';
import { matchesPattern, required, validEmail } from '@/components/fields/validators';
import type { Worker } from '@/store/rows';
import { onlyAlphabetsSpaces } from '@/utils/validationPatterns';

export const workerNameField = {
  name: 'NAME',
  label: 'FULL_NAME',
  placeholder: 'PLACEHOLDER_FULL_NAME',
  maxLength: 25,
  checks: [required, matchesPattern(onlyAlphabetsSpaces, 'ONLY_CHARACTERS')],
} as const satisfies Field<{ NAME: string }>;

/**
 * Returns the form field for the e-mail address of a new worker. Rejects the addresses of `people`,
 * who already belong to the ranch.
 */
export const newWorkerEmailField = (people: readonly Worker[]) =>
  ({
    name: 'EMAIL',
    label: 'EMAIL',
    placeholder: 'PLACEHOLDER_EMAIL',
    maxLength: 50,
    capitalize: false,
    inputMode: 'email',
    checks: [
      required,
      validEmail,
      (entered) =>
        people.some((person) => person.email?.toLowerCase() === entered.toLowerCase())
          ? 'EMAIL_ALREADY_EXISTS'
          : undefined,
    ],
  }) satisfies Field<{ EMAIL: string }>;
