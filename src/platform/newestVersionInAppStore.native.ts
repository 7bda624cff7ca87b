import { Platform } from 'react-native';
import { config } from './config';
import type { AppStoreListing } from './newestVersionInAppStore';

const apple: AppStoreListing = {
  async latestVersion() {
    if (!config.ITUNES_LINK) return undefined;
    const response = await (await fetch(config.ITUNES_LINK)).json();
    return response.results?.[0]?.version;
  },
  pageUrl: `https://apps.apple.com/app/id${config.APP_FLYER_APP_ID}`,
};

const googlePage = `https://play.google.com/store/apps/details?id=${config.APPLICATION_ID}`;

const google: AppStoreListing = {
  /**
   * Google Play has no interface for reading the newest version of an app. The version is therefore
   * read from the HTML of the app's page, where it is written as [[["1.2.3"]]].
   */
  async latestVersion() {
    const page = await (await fetch(`${googlePage}&hl=en`)).text();
    return page.match(/\[\[\["(\d+(?:\.\d+)+)"\]\]/)?.[1];
  },
  pageUrl: googlePage,
};

export const appStoreListing = Platform.OS === 'ios' ? apple : google;
