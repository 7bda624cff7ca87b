import type { PageReloadAndStorage } from './pageReloadAndStorage';

/**
 * The functions of this module do nothing on phones, because phones store the app and its data
 * permanently.
 */
export const pageReloadAndStorage: PageReloadAndStorage = {
  reload() {},
  requestPersistentStorage() {},
};
