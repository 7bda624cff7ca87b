import type { FieldDefinition } from '@/components/fields/FormFields';
import {
  matchesPattern,
  minLength,
  rejectInvalidEmail,
  required,
} from '@/components/fields/validators';
import { onlyAlphabetsSpaces } from '@/utils/inputPatterns';

/** Form fields that several sign-in and sign-up screens share. */

export const emailField = {
  name: 'EMAIL',
  label: 'EMAIL',
  placeholder: 'EMAIL_PLACEHOLDER',
  checks: [required, rejectInvalidEmail],
  capitalize: false,
  inputMode: 'email',
  // Password managers store the password under this address.
  autoComplete: 'username',
  // Phones add a space when they fill in a known address.
  trim: true,
} as const satisfies FieldDefinition<{ EMAIL: string }>;

export const newPasswordField = {
  name: 'PASSWORD',
  label: 'PASSWORD',
  placeholder: 'PASSWORD_PLACEHOLDER',
  checks: [required, minLength(8, 'PASSWORD_LENGTH_ERROR')],
  secure: true,
  autoComplete: 'new-password',
} as const satisfies FieldDefinition<{ PASSWORD: string }>;

export const fullNameField = {
  name: 'FULL_NAME',
  label: 'FULL_NAME',
  placeholder: 'PLACEHOLDER_FULL_NAME',
  checks: [required, matchesPattern(onlyAlphabetsSpaces, 'ONLY_CHARACTERS')],
  maxLength: 25,
  autoComplete: 'name',
} as const satisfies FieldDefinition<{ FULL_NAME: string }>;
