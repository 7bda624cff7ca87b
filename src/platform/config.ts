import Constants from 'expo-constants';
import { Platform } from 'react-native';
import type { Settings } from '../../app.config';

const settings = (Constants.expoConfig?.extra ?? {}) as Settings;

/** Where a developer's back end is found; the browser build is served by it. */
const developmentBackEnd = Platform.OS === 'web' ? location.origin : 'http://localhost:4000';

/** An Android emulator reaches the computer it runs on by an address of its own. */
const reachable = (address: string) =>
  Platform.OS === 'android' ? address.replace('//localhost', '//10.0.2.2') : address;

/** The settings this build was made with. */
export const config: Settings = {
  ...settings,
  API_URL: reachable(settings.API_URL || `${developmentBackEnd}/api`),
  PRIVACY_POLICY_URL: reachable(
    settings.PRIVACY_POLICY_URL || `${developmentBackEnd}/privacy.html`,
  ),
  PASTURE_TUTORIAL_URL: reachable(
    settings.PASTURE_TUTORIAL_URL || `${developmentBackEnd}/drawing.html`,
  ),
  MAPBOX_URL: reachable(settings.MAPBOX_URL || developmentBackEnd),
};

export const isProduction = config.ENVIRONMENT === 'prod';
