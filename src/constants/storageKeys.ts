/**
 * Key under which the app stores the number of the new app version that the user does not want to
 * install yet.
 */
export const UPDATED_VERSION_KEY = 'updatedVersion';
export const LOCAL_STORAGE_KEYS = { USER_DATA: 'USER_DATA', ONBOARDING: 'ONBOARDING' } as const;
