import type { ExpoConfig } from 'expo/config';

const version = '1.0.0';

/**
 * Every setting of a build, with the value a developer needs. An empty value keeps the service
 * behind it quiet, so that everything builds and runs without an account anywhere.
 */
const settings = {
  ENVIRONMENT: 'dev',
  /** Empty in the browser: the address the page came from. */
  API_URL: '',
  ORGANIZATION_NAME: 'Ranch Records',
  REQUEST_ORIGIN: 'Mobile',
  ANDROID_VERSION_NAME: version,
  IOS_VERSION_NAME: version,
  MIXPANEL_TOKEN: '',
  ONE_SIGNAL_API_KEY: '',
  MAPBOX_SECRET_TOKEN: '',
  SENTRY_DSN: '',
  APP_FLYER_KEY: '',
  APP_FLYER_APP_ID: '',
  RESET_PASSWORD_DEEP_LINK_URI: '',
  WORKER_SIGNUP_DEEP_LINK_URI: '',
  PRIVACY_POLICY_URL: '',
  ITUNES_LINK: '',
  APPLICATION_ID: 'org.example.ranchrecords',
  GOOGLE_CLIENT_ID: '',
};

export type Settings = typeof settings;

const extra = Object.fromEntries(
  Object.entries(settings).map(([name, value]) => [name, process.env[name] ?? value]),
) as Settings;

export default (): ExpoConfig => ({
  name: 'Ranch Records',
  slug: 'ranch-records',
  scheme: 'ranchrecords',
  version,
  platforms: ['android', 'ios', 'web'],
  orientation: 'default',
  userInterfaceStyle: 'light',
  experiments: { reactCompiler: true },
  android: { package: extra.APPLICATION_ID },
  ios: { bundleIdentifier: extra.APPLICATION_ID, supportsTablet: true },
  web: { bundler: 'metro', output: 'single' },
  extra,
});
