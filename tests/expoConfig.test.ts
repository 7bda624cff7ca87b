import { execFileSync } from 'node:child_process';
import {
  cpSync,
  mkdtempSync,
  readdirSync,
  readFileSync,
  rmSync,
  symlinkSync,
  writeFileSync,
} from 'node:fs';
import { tmpdir } from 'node:os';
import { join, resolve } from 'node:path';
import appConfig, { type Settings } from '../app.config';

/**
 * Build settings that must have a certain format. For all other settings the tests use any text.
 */
const formattedSettings: Partial<Settings> = {
  API_URL: 'https://api.ranch.example/api',
  MAILED_LINKS: 'https://links.example/AbCd, https://ranch.example/',
  APPLE_TEAM_ID: 'ABCDE12345',
  IOS_CLIENT_ID: '1-ios.apps.googleusercontent.com',
};

const ADVERTISING_ID = 'com.google.android.gms.permission.AD_ID';

/** Returns the configuration that `expo prebuild` writes into the Android and iOS projects. */
function readNativeConfig(settings: Partial<Settings>) {
  const output = execFileSync(
    process.execPath,
    ['node_modules/expo/bin/cli', 'config', '--type', 'introspect', '--json'],
    {
      env: { ...process.env, EXPO_OFFLINE: '1', ...settings },
      maxBuffer: 2 ** 24,
      encoding: 'utf8',
      stdio: ['ignore', 'pipe', 'pipe'],
    },
  );
  const { ios, android, _internal } = JSON.parse(output);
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

test('a build with all settings supports push notifications, sign-in and links from emails', () => {
  const { extra } = appConfig();
  const filled = Object.fromEntries(
    Object.entries(extra as Settings).map(([name, value]) => [name, value || 'filled']),
  );
  const { ios, activity, removed } = readNativeConfig({ ...filled, ...formattedSettings });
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
  // Links to other pages of the site, such as the link that confirms an email address, must not
  // open in the app.
  expect(links).toEqual(['ranchrecords', 'https links.example /AbCd', 'https ranch.example /']);
});

test('a development build needs no paid Apple account', () => {
  const { ios } = readNativeConfig({ API_URL: 'http://192.168.1.20:4000/api' });
  expect(ios.entitlements).toEqual({});
});

test('a build for the app stores has the version and build number of the settings', () => {
  const { ios, android, removed } = readNativeConfig({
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

describe('the native projects', () => {
  const folder = mkdtempSync(join(tmpdir(), 'native-projects-'));
  const readProjectFile = (path: string) => readFileSync(join(folder, path), 'utf8');
  const readKotlinFile = (name: string) => {
    const folderOfPackages = 'android/app/src/main/java';
    const [path] = readdirSync(join(folder, folderOfPackages), { recursive: true })
      .map(String)
      .filter((file) => file.endsWith(name));
    return readProjectFile(join(folderOfPackages, path ?? ''));
  };
  const runNode = (...args: string[]) =>
    execFileSync(process.execPath, args, {
      cwd: folder,
      env: { ...process.env, EXPO_OFFLINE: '1', CI: '1' },
      stdio: 'pipe',
    });

  beforeAll(() => {
    for (const path of ['app.config.ts', 'assets', 'package.json', 'scripts'])
      cpSync(path, join(folder, path), { recursive: true });
    symlinkSync(resolve('node_modules'), join(folder, 'node_modules'));
    runNode('node_modules/expo/bin/cli', 'prebuild', '--no-install');
  }, 120_000);

  afterAll(() => rmSync(folder, { recursive: true }));

  test('Android builds with libraries whose manifests allow backups or right-to-left layouts', () => {
    const manifest = readProjectFile('android/app/src/main/AndroidManifest.xml');
    expect(manifest).toContain('xmlns:tools="http://schemas.android.com/tools"');
    const [application] = manifest.match(/<application [^>]*>/) ?? [];
    expect(application).toContain('android:allowBackup="false"');
    expect(application).toContain('tools:replace="android:allowBackup,android:supportsRtl"');
  });

  test('Android keeps a half-filled form when a reader for electronic ear tags connects', () => {
    const manifest = readProjectFile('android/app/src/main/AndroidManifest.xml');
    const [, changes = ''] = manifest.match(/android:configChanges="([^"]*)"/) ?? [];
    // The reader counts as a keyboard with arrow keys.
    expect(changes.split('|')).toEqual(
      expect.arrayContaining(['keyboard', 'keyboardHidden', 'navigation']),
    );
  });

  test('phones with a right-to-left language do not mirror the layout', () => {
    const manifest = readProjectFile('android/app/src/main/AndroidManifest.xml');
    expect(manifest).toContain('android:supportsRtl="false"');
    expect(readProjectFile('ios/RanchRecords/Info.plist')).toMatch(
      /<key>ExpoLocalization_supportsRTL<\/key>\s*<false\/>/,
    );
  });

  test('a released Android app keeps the classes that AppsFlyer finds by name', () => {
    expect(readProjectFile('android/app/proguard-rules.pro')).toContain(
      '-keep class com.appsflyer.** { *; }',
    );
  });

  test('Gradle creates the class BuildConfig, which AppsFlyer needs', () => {
    expect(readProjectFile('android/build.gradle')).toContain('buildFeatures.buildConfig = true');
  });

  test('Android checks whether a connection still works', () => {
    expect(readKotlinFile('MainApplication.kt')).toMatch(
      /super\.onCreate\(\)\s+.*setOkHttpClientFactory.*pingInterval.*loadReactNative/s,
    );
  });

  test('Android opens each tapped link from an email, and opens it once', () => {
    const activity = readKotlinFile('MainActivity.kt');
    expect(activity).toContain('import android.content.Intent\n');
    expect(activity).toMatch(/fun onNewIntent\(intent: Intent\) {\s+setIntent\(intent\)/);
    expect(activity).toMatch(/fun onCreate\(.*intent\.data = null\s.*super\.onCreate\(null\)/s);
  });

  test('iOS explains in each language why the app asks for the location', () => {
    const texts = ['en', 'es', 'fr', 'pt'].map(
      (language) => `Supporting/${language}.lproj/InfoPlist.strings`,
    );
    for (const file of ['Info.plist', ...texts]) {
      const content = readProjectFile(`ios/RanchRecords/${file}`);
      expect(content).toContain('NSLocationWhenInUseUsageDescription');
      // Apple rejects apps without this text, because the map library can ask for it.
      expect(content).toContain('NSLocationAlwaysAndWhenInUseUsageDescription');
    }
  });

  test('backups of an iPhone contain the settings, such as the language', () => {
    expect(readProjectFile('ios/RanchRecords/Info.plist')).toMatch(
      /<key>RCTAsyncStorageExcludeFromBackup<.key>\s*<false.>/,
    );
  });

  test('Xcode and Gradle read the settings of a release from its file', () => {
    writeFileSync(join(folder, '.env.production.local'), "API_URL='https://ranch.example/api'\n");
    const createConfig = 'node_modules/expo-constants/scripts/getAppConfig.js';
    runNode(createConfig, folder, folder, 'android', 'false', 'production');
    expect(JSON.parse(readProjectFile('app.config')).extra.API_URL).toBe(
      'https://ranch.example/api',
    );
  });
});
