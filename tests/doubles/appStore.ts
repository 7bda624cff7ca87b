import type { AppStore } from '../../src/platform/appStore';

/** What the shop offers. */
export const shop = { version: undefined as string | undefined };

export const appStore: AppStore = {
  latestVersion: async () => shop.version,
  pageUrl: 'https://shop.example/ranch-records',
};
