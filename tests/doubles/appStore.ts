import type { AppStore } from '../../src/platform/appStore';

/** Latest app version in the simulated app store. Tests set it. */
export const publishedApp = { version: undefined as string | undefined };

export const appStore: AppStore = {
  latestVersion: async () => publishedApp.version,
  pageUrl: 'https://shop.example/ranch-records',
};
