/** The app store of the phone: Apple's App Store or Google Play. */
export interface AppStore {
  /** Returns the newest version in the store, or `undefined` if it can't be found. */
  latestVersion(): Promise<string | undefined>;
  /** Address of the app's page in the store. */
  pageUrl: string;
}

/** Browsers have no app store, because they always load the newest version. */
export const appStore: AppStore = { latestVersion: async () => undefined, pageUrl: '' };
