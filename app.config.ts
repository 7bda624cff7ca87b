import type { ExpoConfig } from 'expo/config';
import reasons from './assets/reasons.json';

/**
 * Every setting of a build, with the value a developer needs. An empty value keeps the service
 * behind it quiet, so that everything builds and runs without an account anywhere.
 */
const settings = {
  ENVIRONMENT: 'dev',
  /** Empty in the browser: the address the page came from. */
  API_URL: '',
  /** Where the back end keeps pictures and reports, if not at its own address. */
  FILES_URL: '',
  ORGANIZATION_NAME: 'Ranch Records',
  REQUEST_ORIGIN: 'Mobile',
  /** The versions that the shops show. */
  ANDROID_VERSION_NAME: '1.0.0',
  IOS_VERSION_NAME: '1.0.0',
  /** The shops refuse a release whose number is not above that of the last one. */
  BUILD_NUMBER: '1',
  MIXPANEL_TOKEN: '',
  /** Where it keeps the data: another address for Europe. */
  MIXPANEL_URL: 'https://api.mixpanel.com',
  /** The second analytics service, addressed as its own documentation says. */
  FIREBASE_MEASUREMENT_ID: '',
  FIREBASE_MEASUREMENT_SECRET: '',
  FIREBASE_MEASUREMENT_URL: 'https://www.google-analytics.com',
  ONE_SIGNAL_API_KEY: '',
  /**
   * For satellite pictures and the search for places. Every build carries it for anyone to read: take
   * a public token (`pk.…`) that is restricted to this application, never a secret one.
   */
  MAPBOX_SECRET_TOKEN: '',
  /** The map service. Empty: its own address with a token, the development back end without. */
  MAPBOX_URL: process.env.MAPBOX_SECRET_TOKEN ? 'https://api.mapbox.com' : '',
  /**
   * Crash reports of released builds. With `SENTRY_AUTH_TOKEN`, `SENTRY_ORG` and `SENTRY_PROJECT` in
   * its environment, a build also uploads its source maps.
   */
  SENTRY_DSN: '',
  APP_FLYER_KEY: '',
  APP_FLYER_APP_ID: '',
  RESET_PASSWORD_DEEP_LINK_URI: '',
  WORKER_SIGNUP_DEEP_LINK_URI: '',
  /**
   * What the links of mails begin with, with commas between: phones open them in the application.
   * Empty: the back end's own address.
   */
  MAILED_LINKS: '',
  /** Who publishes the application for iOS; the site that mailed links lead to names it as well. */
  APPLE_TEAM_ID: '',
  PRIVACY_POLICY_URL: '',
  ITUNES_LINK: '',
  /** Films how to draw a pasture. */
  PASTURE_TUTORIAL_URL: '',
  /** The video service: its short links, and where it keeps still pictures. */
  VIDEO_LINK_URL: '',
  VIDEO_PICTURE_URL: '',
  /** Marks the makers' own people in analytics, as in "@example.org". */
  STAFF_EMAIL_DOMAIN: '',
  APPLICATION_ID: 'org.example.ranchrecords',
  // Signing in with Google or Apple, which Firebase Authentication vouches for.
  FIREBASE_API_KEY: '',
  /** Google's clients for the back end and for iOS. */
  WEB_CLIENT_ID: '',
  IOS_CLIENT_ID: '',
  /** Apple's service and its way back, for Android. */
  SOCIAL_LOGIN_CLIENT_ID: '',
  SOCIAL_LOGIN_REDIRECT_URI: '',
};

export type Settings = typeof settings;

const extra = Object.fromEntries(
  Object.entries(settings).map(([name, value]) => [name, process.env[name] ?? value]),
) as Settings;

// With a token there is somebody to ask.
if (extra.MAPBOX_SECRET_TOKEN) extra.MAPBOX_URL ||= 'https://api.mapbox.com';

const mailedLinks = (extra.MAILED_LINKS || (extra.API_URL && new URL('/', extra.API_URL).href))
  .split(',')
  .filter(Boolean)
  .map((address) => new URL(address.trim()));

/** An iPhone opens the links of safe sites only. */
const linkHosts = mailedLinks
  .filter(({ protocol }) => protocol === 'https:')
  .map(({ host }) => host);

/** Google's window returns to an address made of the client's id. */
const backwards = (clientId: string) => clientId.split('.').reverse().join('.');

export default (): ExpoConfig => ({
  name: 'Ranch Records',
  slug: 'ranch-records',
  scheme: 'ranchrecords',
  platforms: ['android', 'ios', 'web'],
  orientation: 'default',
  userInterfaceStyle: 'light',
  icon: './assets/icon.png',
  // A browser fetches what a screen needs, and nothing that only others do.
  experiments: { reactCompiler: true, chunking: { mode: 'granular' } },
  android: {
    package: extra.APPLICATION_ID,
    version: extra.ANDROID_VERSION_NAME,
    versionCode: Number(extra.BUILD_NUMBER),
    // The ranch would outlive a sign-out in the device's backup.
    allowBackup: false,
    blockedPermissions: [
      // For drawing over other applications: only React Native's tools for developers do that.
      'android.permission.SYSTEM_ALERT_WINDOW',
      // Only the attribution service reads the advertising id.
      ...(extra.APP_FLYER_KEY ? [] : ['com.google.android.gms.permission.AD_ID']),
    ],
    intentFilters: mailedLinks.map(({ protocol, hostname, port, pathname }) => ({
      action: 'VIEW',
      autoVerify: true,
      category: ['BROWSABLE', 'DEFAULT'],
      data: {
        scheme: protocol.slice(0, -1),
        host: hostname,
        ...(port && { port }),
        // A site's other pages stay with the browser.
        ...(pathname === '/' ? { path: '/' } : { pathPrefix: pathname }),
      },
    })),
    adaptiveIcon: { foregroundImage: './assets/icon-foreground.png', backgroundColor: '#44A0DD' },
  },
  ios: {
    bundleIdentifier: extra.APPLICATION_ID,
    version: extra.IOS_VERSION_NAME,
    buildNumber: extra.BUILD_NUMBER,
    // HTTPS and the system's own secure store are exempt.
    config: { usesNonExemptEncryption: false },
    supportsTablet: true,
    appleTeamId: extra.APPLE_TEAM_ID || undefined,
    infoPlist: {
      ...reasons.en,
      ...(extra.ONE_SIGNAL_API_KEY && { UIBackgroundModes: ['remote-notification'] }),
    },
    ...(linkHosts.length > 0 && { associatedDomains: linkHosts.map((host) => `applinks:${host}`) }),
    entitlements: {
      ...(extra.FIREBASE_API_KEY && { 'com.apple.developer.applesignin': ['Default'] }),
      ...(extra.ONE_SIGNAL_API_KEY && {
        'aps-environment': extra.ENVIRONMENT === 'prod' ? 'production' : 'development',
      }),
    },
  },
  locales: Object.fromEntries(
    Object.entries(reasons).map(([language, texts]) => [language, { ios: texts }]),
  ),
  web: { bundler: 'metro', output: 'single', favicon: './assets/favicon.png' },
  plugins: [
    [
      'expo-splash-screen',
      { image: './assets/splash.png', imageWidth: 180, backgroundColor: '#ffffff' },
    ],
    ...(extra.IOS_CLIENT_ID
      ? [
          [
            '@react-native-google-signin/google-signin',
            { iosUrlScheme: backwards(extra.IOS_CLIENT_ID) },
          ] as [string, object],
        ]
      : []),
    '@maplibre/maplibre-react-native',
    'expo-system-ui',
    // It films nothing.
    ['expo-image-picker', { microphonePermission: false }],
    [
      '@sentry/react-native/expo',
      {
        organization: process.env.SENTRY_ORG,
        project: process.env.SENTRY_PROJECT,
        url: process.env.SENTRY_URL,
        disableAutoUpload: !process.env.SENTRY_AUTH_TOKEN,
      },
    ],
  ],
  extra,
});
