import type { BrowserPage } from './browserPage';

/**
 * The functions of this module do nothing on phones, because phones store the app and its data
 * permanently.
 */
export const browserPage: BrowserPage = { reload() {}, requestPersistentStorage() {} };
