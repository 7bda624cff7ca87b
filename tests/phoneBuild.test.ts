import { execFileSync } from 'node:child_process';
import appConfig, { type Settings } from '../app.config';

/** Those that have a form of their own; any text will do for the others. */
const given: Partial<Settings> = {
  API_URL: 'https://api.ranch.example/api',
  MAILED_LINKS: 'https://links.example/AbCd, https://ranch.example/',
  APPLE_TEAM_ID: 'ABCDE12345',
  IOS_CLIENT_ID: '1-ios.apps.googleusercontent.com',
};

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
  const { ios, _internal } = JSON.parse(told);
  const { manifest } = _internal.modResults.android.manifest;
  return { ios, activity: manifest.application[0].activity[0] };
}

test('a build with every setting filled in gets push messages, sign-in and the links of mails', () => {
  const { extra } = appConfig();
  const filled = Object.fromEntries(
    Object.entries(extra as Settings).map(([name, value]) => [name, value || 'filled']),
  );
  const { ios, activity } = built({ ...filled, ...given });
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
