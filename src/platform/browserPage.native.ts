import type { BrowserPage } from './browserPage';

/** A phone has the whole application, and keeps what is stored. */
export const browserPage: BrowserPage = { reload() {}, requestPersistentStorage() {} };
