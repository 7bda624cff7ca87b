import Constants from 'expo-constants';
import { Platform } from 'react-native';
import type { Settings } from '../../app.config';

const settings = (Constants.expoConfig?.extra ?? {}) as Settings;

/** Default address of the development server, which also serves the browser build. */
const developmentServer = Platform.OS === 'web' ? location.origin : 'http://localhost:4000';

/** Replaces "localhost", because an Android emulator reaches its host computer at 10.0.2.2. */
const toReachableAddress = (address: string) =>
  Platform.OS === 'android' ? address.replace('//localhost', '//10.0.2.2') : address;

/** Settings of this build. Missing addresses default to the development server. */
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
