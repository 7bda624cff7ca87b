import Constants from 'expo-constants';
import { Platform } from 'react-native';
import type { Settings } from '../../app.config';

const settings = (Constants.expoConfig?.extra ?? {}) as Settings;

/**
 * Address of the server that provides the app for browsers. Phones use the server of the settings,
 * or the development server on this computer.
 */
const appServer =
  Platform.OS === 'web'
    ? location.origin
    : new URL(settings.API_URL || 'http://localhost:4000').origin;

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
  API_URL: toReachableAddress(settings.API_URL || `${appServer}/api`),
  PRIVACY_POLICY_URL: toReachableAddress(
    settings.PRIVACY_POLICY_URL || `${appServer}/privacy.html`,
  ),
  PASTURE_TUTORIAL_URL: toReachableAddress(
    settings.PASTURE_TUTORIAL_URL || `${appServer}/drawing.html`,
  ),
  MAPBOX_URL: toReachableAddress(settings.MAPBOX_URL || appServer),
};

export const isProduction = config.ENVIRONMENT === 'prod';
