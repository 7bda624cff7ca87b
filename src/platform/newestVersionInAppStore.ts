/**
 * What the app needs from Apple's App Store or Google Play: the latest version and the address of
 * its page.
 */
export interface AppStoreListing {
  /**
   * Returns the newest version of the app in the app store, or `undefined` if it can't be found.
   */
  latestVersion(): Promise<string | undefined>;
  /** Address of the page from which users install the app. */
  pageUrl: string;
}

/** Browsers need no app store, because they always load the newest version of the app. */
export const appStoreListing: AppStoreListing = {
  latestVersion: async () => undefined,
  pageUrl: '',
};
