import type { AppStoreListing } from '../../src/platform/newestVersionInAppStore';

/** Latest app version in the simulated app store. Tests set it. */
export const publishedApp = { version: undefined as string | undefined };

export const appStoreListing: AppStoreListing = {
  latestVersion: async () => publishedApp.version,
  pageUrl: 'https://shop.example/ranch-records',
};
