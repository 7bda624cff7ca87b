import type { Page } from './page';

/** A phone has the whole application, and keeps what is stored. */
export const page: Page = { reload() {}, keepStored() {} };
