import Constants from 'expo-constants';
import { Platform } from 'react-native';
import type { Settings } from '../../app.config';

const settings = (Constants.expoConfig?.extra ?? {}) as Settings;

/**
 * Address of the development server, unless the settings contain another one. This server also
 * provides the app for browsers.
 */
const developmentServer = Platform.OS === 'web' ? location.origin : 'http://localhost:4000';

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
  API_URL: toReachableAddress(settings.API_URL || `${developmentServer}/api`),
  PRIVACY_POLICY_URL: toReachableAddress(
    settings.PRIVACY_POLICY_URL || `${developmentServer}/privacy.html`,
  ),
  PASTURE_TUTORIAL_URL: toReachableAddress(
    settings.PASTURE_TUTORIAL_URL || `${developmentServer}/drawing.html`,
  ),
  MAPBOX_URL: toReachableAddress(settings.MAPBOX_URL || developmentServer),
};

export const isProduction = config.ENVIRONMENT === 'prod';
