import Constants from 'expo-constants';
import { Platform } from 'react-native';
import type { Settings } from '../../app.config';

const settings = (Constants.expoConfig?.extra ?? {}) as Settings;

const isBrowser = Platform.OS === 'web';
/**
 * Address of the server. Without the setting `API_URL`, the browser app uses the server of its page,
 * and phones use the development server.
 */
const server = new URL(settings.API_URL || (isBrowser ? location.origin : 'http://localhost:4000'))
  .origin;
/** Address of pages such as the privacy policy. The browser app's own website has them. */
const website = isBrowser ? location.origin : server;

/**
 * An Android emulator reaches the computer on which it runs at the address 10.0.2.2 instead of
 * "localhost".
 */
const toReachableAddress = (address: string) =>
  Platform.OS === 'android' ? address.replace('//localhost', '//10.0.2.2') : address;

/**
 * Settings with which the app was built. If the address of the server is missing, the app uses the
 * development server.
 */
export const config: Settings = {
  ...settings,
  API_URL: toReachableAddress(settings.API_URL || `${server}/api`),
  PRIVACY_POLICY_URL: toReachableAddress(settings.PRIVACY_POLICY_URL || `${website}/privacy.html`),
  PASTURE_TUTORIAL_URL: toReachableAddress(
    settings.PASTURE_TUTORIAL_URL || `${website}/drawing.html`,
  ),
  MAPBOX_URL: toReachableAddress(settings.MAPBOX_URL || server),
};

export const isProduction = config.ENVIRONMENT === 'prod';
