import type { ExpoConfig } from 'expo/config';
import { withAndroidManifest } from 'expo/config-plugins';

/** On Android 10 alone, only what asks for the older ways may put files into the phone's downloads. */
export default (config: ExpoConfig) =>
  withAndroidManifest(config, (build) => {
    const [application] = build.modResults.manifest.application ?? [];
    if (application) application.$['android:requestLegacyExternalStorage'] = 'true';
    return build;
  });
