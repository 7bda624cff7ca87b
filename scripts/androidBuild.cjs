const { appendFile } = require('node:fs/promises');
const { withAndroidManifest, withDangerousMod } = require('expo/config-plugins');

/** AppsFlyer finds its own classes by name, so a released build must not rename or remove them. */
const KEEP_RULES = `
-keep class com.appsflyer.** { *; }
-keep class kotlin.jvm.internal.** { *; }
-keep class com.android.installreferrer.** { *; }
`;

/** Changes the generated Android project where libraries need it to build and run. */
module.exports = (config) =>
  withDangerousMod(
    // AppsFlyer's manifest allows backups, and without this attribute the two manifests collide.
    withAndroidManifest(config, (mod) => {
      mod.modResults.manifest.application[0].$['tools:replace'] = 'android:allowBackup';
      return mod;
    }),
    [
      'android',
      async (mod) => {
        await appendFile(
          `${mod.modRequest.platformProjectRoot}/app/proguard-rules.pro`,
          KEEP_RULES,
        );
        return mod;
      },
    ],
  );
