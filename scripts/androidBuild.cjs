const { appendFile } = require('node:fs/promises');
const {
  AndroidConfig,
  withAndroidManifest,
  withDangerousMod,
  withMainActivity,
  withMainApplication,
  withProjectBuildGradle,
} = require('expo/config-plugins');

/** AppsFlyer finds its own classes by name, so a released build must not rename or remove them. */
const KEEP_RULES = `
-keep class com.appsflyer.** { *; }
-keep class kotlin.jvm.internal.** { *; }
-keep class com.android.installreferrer.** { *; }
`;

/**
 * AppsFlyer's library adds a field to its class `BuildConfig`, but does not switch on the creation
 * of this class. Without these lines, Gradle therefore rejects the project.
 */
const CREATE_BUILD_CONFIG = `
subprojects { library ->
  library.pluginManager.withPlugin('com.android.library') {
    library.android.buildFeatures.buildConfig = true
  }
}
`;

/**
 * Readers for electronic ear tags can connect as Bluetooth keyboards with arrow keys. Without this
 * value, Android then starts the app's activity anew, and whatever the user has typed is lost.
 */
const keepFormsWhenReaderConnects = (manifest) => {
  const { $ } = AndroidConfig.Manifest.getMainActivityOrThrow(manifest);
  if (!$['android:configChanges'].includes('navigation'))
    $['android:configChanges'] += '|navigation';
};

const withBuildConfig = (config) =>
  withProjectBuildGradle(config, (mod) => {
    mod.modResults.contents += CREATE_BUILD_CONFIG;
    return mod;
  });

/**
 * While a phone sleeps, its connection to the server can break without notice. Android would then
 * use the broken connection for all further requests, and each would fail after a minute, until the
 * user ends the app. So the HTTP client checks its connections. This number is in seconds. With a
 * lower one, uploads of pictures would fail on a slow connection, because they delay the checks.
 */
const CONNECTION_CHECK_INTERVAL = 60;

const NETWORK = 'com.facebook.react.modules.network';
const CHECK_CONNECTIONS = `
    ${NETWORK}.OkHttpClientProvider.setOkHttpClientFactory(${NETWORK}.OkHttpClientFactory {
      ${NETWORK}.OkHttpClientProvider.createClientBuilder()
        .pingInterval(${CONNECTION_CHECK_INTERVAL}L, java.util.concurrent.TimeUnit.SECONDS)
        .build()
    })
`;

const withConnectionChecks = (config) =>
  withMainApplication(config, (mod) => {
    const { contents } = mod.modResults;
    mod.modResults.contents = contents.replace('super.onCreate()', `$&${CHECK_CONNECTIONS}`);
    return mod;
  });

/**
 * Android gives the app the last link from an email again when the user returns to the app after
 * Android has ended it to free memory, or opens it from the list of recent apps. The app ignores the
 * link then, because the user has not tapped it again.
 */
const IGNORE_OLD_LINK = `
    val isOpenedFromRecentApps = (intent.flags and Intent.FLAG_ACTIVITY_LAUNCHED_FROM_HISTORY) != 0
    if (savedInstanceState != null || isOpenedFromRecentApps) intent.data = null
`;

/**
 * If the user taps a link after Android has ended the app to free memory, `onNewIntent` receives the
 * link before the app's JavaScript runs. React Native looks for the link later, in the activity's
 * `intent`, which Android does not update by itself.
 */
const STORE_NEW_LINK = `
  override fun onNewIntent(intent: Intent) {
    setIntent(intent)
    super.onNewIntent(intent)
  }
`;

const withMailedLinks = (config) =>
  withMainActivity(config, (mod) => {
    mod.modResults.contents = mod.modResults.contents
      .replace('import android.os.Build', 'import android.content.Intent\n$&')
      .replace('class MainActivity : ReactActivity() {', `$&${STORE_NEW_LINK}`)
      .replace('override fun onCreate(savedInstanceState: Bundle?) {', `$&${IGNORE_OLD_LINK}`);
    return mod;
  });

/** Changes the generated Android project where libraries need it to build and run. */
module.exports = (config) =>
  withDangerousMod(
    // AppsFlyer's manifest allows backups, and other libraries may support right-to-left languages.
    // Without this attribute, their manifests and the app's would collide.
    withAndroidManifest(withMailedLinks(withConnectionChecks(withBuildConfig(config))), (mod) => {
      mod.modResults.manifest.application[0].$['tools:replace'] =
        'android:allowBackup,android:supportsRtl';
      keepFormsWhenReaderConnects(mod.modResults);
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
