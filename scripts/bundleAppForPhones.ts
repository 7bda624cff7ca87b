import { readdirSync, renameSync, writeFileSync } from 'node:fs';
import { join, resolve } from 'node:path';
import { getConfig } from 'expo/config';
import { buildIfChanged, runExpoExport } from './buildIfChanged';

/**
 * Folder that contains the bundles `android.js` and `ios.js`, and the app's configuration in
 * `manifest.json`.
 */
const PHONE_ROOT = resolve('dist/phones');

const SOURCES = ['scripts/bundleAppForPhones.ts'];

/**
 * Bundles the app for Android and iOS without minifying it, unless it was already bundled from the
 * same sources.
 */
export const bundleAppForPhones = () =>
  buildIfChanged(PHONE_ROOT, SOURCES, async (folder) => {
    console.log('Bundling for phones: half a minute or so, and only when something has changed …');
    await runExpoExport(['android', 'ios'], folder, '--no-minify', '--no-bytecode');
    for (const os of ['android', 'ios']) {
      const bundles = join(folder, '_expo/static/js', os);
      for (const name of readdirSync(bundles))
        renameSync(join(bundles, name), join(folder, `${os}.js`));
    }
    const { exp } = getConfig(process.cwd(), { skipSDKVersionRequirement: true });
    writeFileSync(join(folder, 'manifest.json'), JSON.stringify(exp));
  });
