/** Texts that are English in every language: they are kept in records or travel with an error. */
export const fixedTexts = {
  NO_INTERNET: 'No Internet Connection',
  NETWORK_ERROR: 'Network error',
  DEATH_CAUSE_ALREADY_EXISTS: 'Death cause already exists with same name',
  PASTURE_ALREADY_EXISTS: 'Pasture already exists with same name',
  GROUP_ALREADY_EXISTS: 'Group already exists with same name',
  VALUE_NOT_ADDED: '“$” could not be added to the list. Choose another one, or try again later.',
  UNKNOWN: 'Unknown',
} as const;
