import type { BrowserPage } from './browserPage';

/** Both functions do nothing on phones, because phones store the app and its data permanently. */
export const browserPage: BrowserPage = { reload() {}, requestPersistentStorage() {} };
