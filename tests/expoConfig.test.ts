import { execFileSync } from 'node:child_process';
import appConfig, { type Settings } from '../app.config';

/** Those that have a form of their own; any text will do for the others. */
const given: Partial<Settings> = {
  API_URL: 'https://api.ranch.example/api',
  MAILED_LINKS: 'https://links.example/AbCd, https://ranch.example/',
  APPLE_TEAM_ID: 'ABCDE12345',
  IOS_CLIENT_ID: '1-ios.apps.googleusercontent.com',
};

const ADVERTISING_ID = 'com.google.android.gms.permission.AD_ID';

/** What `expo prebuild` would write into the projects for the phones. */
function built(settings: Partial<Settings>) {
  const told = execFileSync(
    process.execPath,
    ['node_modules/expo/bin/cli', 'config', '--type', 'introspect', '--json'],
    {
      env: { ...process.env, EXPO_OFFLINE: '1', ...settings },
      maxBuffer: 2 ** 24,
      encoding: 'utf8',
      stdio: ['ignore', 'pipe', 'pipe'],
    },
  );
  const { ios, android, _internal } = JSON.parse(told);
  const { manifest } = _internal.modResults.android.manifest;
  const permissions: Record<string, string>[] = manifest['uses-permission'].map(
    ({ $ }: { $: Record<string, string> }) => $,
  );
  return {
    ios,
    android,
    activity: manifest.application[0].activity[0],
    removed: permissions
      .filter((permission) => permission['tools:node'] === 'remove')
      .map((permission) => permission['android:name']),
  };
}

test('a build with every setting filled in gets push messages, sign-in and the links of mails', () => {
  const { extra } = appConfig();
  const filled = Object.fromEntries(
    Object.entries(extra as Settings).map(([name, value]) => [name, value || 'filled']),
  );
  const { ios, activity, removed } = built({ ...filled, ...given });
  expect(ios.entitlements).toEqual({
    'aps-environment': 'development',
    'com.apple.developer.applesignin': ['Default'],
    'com.apple.developer.associated-domains': ['applinks:links.example', 'applinks:ranch.example'],
  });
  expect(ios.infoPlist).toMatchObject({
    UIBackgroundModes: ['remote-notification'],
    CFBundleURLTypes: expect.arrayContaining([
      { CFBundleURLSchemes: ['com.googleusercontent.apps.1-ios'] },
    ]),
  });
  expect(removed).not.toContain(ADVERTISING_ID);
  const links = activity['intent-filter'].flatMap(({ data = [] }) =>
    data.map(({ $ }: { $: Record<string, string> }) => Object.values($).join(' ')),
  );
  // Not the site's other pages: the first mail's link would open the application and confirm nothing.
  expect(links).toEqual(['ranchrecords', 'https links.example /AbCd', 'https ranch.example /']);
});

test('a developer’s build needs no paid account at Apple', () => {
  const { ios } = built({ API_URL: 'http://192.168.1.20:4000/api' });
  expect(ios.entitlements).toEqual({});
});

test('the shops get the version and build number of the settings, and their questions answered', () => {
  const { ios, android, removed } = built({
    ANDROID_VERSION_NAME: '2.3.4',
    IOS_VERSION_NAME: '2.3.5',
    BUILD_NUMBER: '17',
  });
  expect(android).toMatchObject({ version: '2.3.4', versionCode: 17 });
  expect(ios.infoPlist).toMatchObject({
    CFBundleShortVersionString: '2.3.5',
    CFBundleVersion: '17',
    ITSAppUsesNonExemptEncryption: false,
  });
  expect(removed).toContain(ADVERTISING_ID);
});
