/** Texts that are English in every language: they are kept in records or travel with an error. */
export const fixedTexts = {
  NO_INTERNET: 'No Internet Connection',
  NETWORK_ERROR: 'Network error',
  DEATH_CAUSE_ALREADY_EXISTS: 'Death cause already exists with same name',
  PASTURE_ALREADY_EXISTS: 'Pasture already exists with same name',
  GROUP_ALREADY_EXISTS: 'Group already exists with same name',
  UNKNOWN: 'Unknown',
} as const;
