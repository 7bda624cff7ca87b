import Constants from 'expo-constants';
import { Platform } from 'react-native';
import type { Settings } from '../../app.config';

const settings = (Constants.expoConfig?.extra ?? {}) as Settings;

/** Where a developer's back end is found; the browser build is served by it. */
const developmentBackEnd = () =>
  Platform.select({
    web: globalThis.location?.origin,
    // An emulator reaches the computer it runs on by this address of its own.
    android: 'http://10.0.2.2:4000',
    default: 'http://localhost:4000',
  });

/** The settings this build was made with. */
export const config: Settings = {
  ...settings,
  API_URL: settings.API_URL || `${developmentBackEnd()}/api`,
  PRIVACY_POLICY_URL: settings.PRIVACY_POLICY_URL || `${developmentBackEnd()}/privacy.html`,
};

export const isProduction = config.ENVIRONMENT === 'prod';
