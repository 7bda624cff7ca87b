import type { AppStore } from '../../src/platform/appStore';

/** What the shop offers. */
export const publishedApp = { version: undefined as string | undefined };

export const appStore: AppStore = {
  latestVersion: async () => publishedApp.version,
  pageUrl: 'https://shop.example/ranch-records',
};
