import type { ExpoConfig } from 'expo/config';
import reasons from './assets/reasons.json';

/**
 * The settings of a build, with their defaults for development. An environment variable of the same
 * name overrides a default. A service whose key is empty is switched off.
 */
const settings = {
  ENVIRONMENT: 'dev',
  /** Address of the server. If it is empty, the browser app uses the address of its page. */
  API_URL: '',
  /** Address of pictures and reports, if they are not stored at `API_URL`. */
  FILES_URL: '',
  ORGANIZATION_NAME: 'Ranch Records',
  REQUEST_ORIGIN: 'Mobile',
  /** The versions that the app stores show. */
  ANDROID_VERSION_NAME: '1.0.0',
  IOS_VERSION_NAME: '1.0.0',
  /** Must be higher for each release, or the app stores reject it. */
  BUILD_NUMBER: '1',
  MIXPANEL_TOKEN: '',
  /** Mixpanel stores European projects at another address. */
  MIXPANEL_URL: 'https://api.mixpanel.com',
  /** Google Analytics (Measurement Protocol). */
  FIREBASE_MEASUREMENT_ID: '',
  FIREBASE_MEASUREMENT_SECRET: '',
  FIREBASE_MEASUREMENT_URL: 'https://www.google-analytics.com',
  ONE_SIGNAL_API_KEY: '',
  /**
   * Token for satellite images and the place search. Anyone can read it in a build, so use a public
   * token (`pk.…`) that is restricted to this app, never a secret one.
   */
  MAPBOX_SECRET_TOKEN: '',
  /** Address of the map service. If it is empty, the app asks the server. */
  MAPBOX_URL: process.env.MAPBOX_SECRET_TOKEN ? 'https://api.mapbox.com' : '',
  /**
   * Key for crash reports, which only released builds send. A build uploads its source maps if the
   * environment has `SENTRY_AUTH_TOKEN`, `SENTRY_ORG` and `SENTRY_PROJECT`.
   */
  SENTRY_DSN: '',
  APP_FLYER_KEY: '',
  APP_FLYER_APP_ID: '',
  RESET_PASSWORD_DEEP_LINK_URI: '',
  WORKER_SIGNUP_DEEP_LINK_URI: '',
  /**
   * Phones open links in mails with the app if they begin with one of these addresses (separated by
   * commas). Default: the address of the server.
   */
  MAILED_LINKS: '',
  /** Apple's id of the publisher. The website of the mailed links must name it, too. */
  APPLE_TEAM_ID: '',
  PRIVACY_POLICY_URL: '',
  ITUNES_LINK: '',
  /** Video about drawing a pasture. */
  PASTURE_TUTORIAL_URL: '',
  /** The video service's addresses of short links and of preview images. */
  VIDEO_LINK_URL: '',
  VIDEO_PICTURE_URL: '',
  /** Analytics mark users with this email domain as staff, for example "@example.org". */
  STAFF_EMAIL_DOMAIN: '',
  APPLICATION_ID: 'org.example.ranchrecords',
  // Sign-in with Google or Apple, through Firebase Authentication.
  FIREBASE_API_KEY: '',
  /** Google's client ids for the server and for iOS. */
  WEB_CLIENT_ID: '',
  IOS_CLIENT_ID: '',
  /** Apple's service id and redirect address, for Android. */
  SOCIAL_LOGIN_CLIENT_ID: '',
  SOCIAL_LOGIN_REDIRECT_URI: '',
};

export type Settings = typeof settings;

const extra = Object.fromEntries(
  Object.entries(settings).map(([name, value]) => [name, process.env[name] ?? value]),
) as Settings;

if (extra.MAPBOX_SECRET_TOKEN) extra.MAPBOX_URL ||= 'https://api.mapbox.com';

const mailedLinks = (extra.MAILED_LINKS || (extra.API_URL && new URL('/', extra.API_URL).href))
  .split(',')
  .filter(Boolean)
  .map((address) => new URL(address.trim()));

/** iOS accepts only HTTPS links. */
const linkHosts = mailedLinks
  .filter(({ protocol }) => protocol === 'https:')
  .map(({ host }) => host);

/** Google's sign-in returns to a URL scheme that is the reversed client id. */
const reversed = (clientId: string) => clientId.split('.').reverse().join('.');

export default (): ExpoConfig => ({
  name: 'Ranch Records',
  slug: 'ranch-records',
  scheme: 'ranchrecords',
  platforms: ['android', 'ios', 'web'],
  orientation: 'default',
  userInterfaceStyle: 'light',
  icon: './assets/icon.png',
  // Smaller chunks: the browser downloads only the code of the screens that it shows.
  experiments: { reactCompiler: true, chunking: { mode: 'granular' } },
  android: {
    package: extra.APPLICATION_ID,
    version: extra.ANDROID_VERSION_NAME,
    versionCode: Number(extra.BUILD_NUMBER),
    // A backup would keep the ranch's records after a sign-out.
    allowBackup: false,
    blockedPermissions: [
      // Only React Native's developer tools draw over other apps.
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
        // Other pages of the website open in the browser.
        ...(pathname === '/' ? { path: '/' } : { pathPrefix: pathname }),
      },
    })),
    adaptiveIcon: { foregroundImage: './assets/icon-foreground.png', backgroundColor: '#44A0DD' },
  },
  ios: {
    bundleIdentifier: extra.APPLICATION_ID,
    version: extra.IOS_VERSION_NAME,
    buildNumber: extra.BUILD_NUMBER,
    // HTTPS and the system's secure store are exempt from export rules.
    config: { usesNonExemptEncryption: false },
    supportsTablet: true,
    appleTeamId: extra.APPLE_TEAM_ID || undefined,
    infoPlist: {
      // The App Store demands a reason for access to the photo library, although the app never asks
      // the user for this access: the image picker contains code that could.
      ...reasons.en,
      // Backups contain the database and the sign-in tokens. Without the settings, a restored iPhone
      // would show the app in English.
      RCTAsyncStorageExcludeFromBackup: false,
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
    './scripts/androidBuild.cjs',
    // Android cuts off what lies outside of a circle with a diameter of 192 points.
    [
      'expo-splash-screen',
      { image: './assets/splash.png', imageWidth: 160, backgroundColor: '#ffffff' },
    ],
    ...(extra.IOS_CLIENT_ID
      ? [
          [
            '@react-native-google-signin/google-signin',
            { iosUrlScheme: reversed(extra.IOS_CLIENT_ID) },
          ] as [string, object],
        ]
      : []),
    '@maplibre/maplibre-react-native',
    'expo-system-ui',
    // In Arabic or Hebrew, phones would otherwise mirror the layout, but not the charts in it.
    ['expo-localization', { supportsRTL: false }],
    // The app records no videos.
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
