/** Storage key for the version of the app whose installation the user has postponed. */
export const UPDATED_VERSION_KEY = 'updatedVersion';
export const LOCAL_STORAGE_KEYS = { USER_DATA: 'USER_DATA', ONBOARDING: 'ONBOARDING' } as const;
