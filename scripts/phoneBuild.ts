import { readdirSync, renameSync, rmSync, writeFileSync } from 'node:fs';
import { join, resolve } from 'node:path';
import { getConfig } from 'expo/config';
import { exportFor, unlessMade } from './build';

/** Holds `android.js` and `ios.js`, and `manifest.json` with what a build tells the application. */
export const PHONE_ROOT = resolve('dist/phones');

const SOURCES = ['scripts/phoneBuild.ts'];

/** Bundles the application for both phones as it can be read, unless it was made from the same sources. */
export const buildPhones = () =>
  unlessMade(PHONE_ROOT, SOURCES, async () => {
    console.log('Bundling for phones: half a minute or so, and only when something has changed …');
    rmSync(PHONE_ROOT, { recursive: true, force: true });
    await exportFor(['android', 'ios'], PHONE_ROOT, '--no-minify', '--no-bytecode');
    for (const os of ['android', 'ios']) {
      const folder = join(PHONE_ROOT, '_expo/static/js', os);
      for (const name of readdirSync(folder))
        renameSync(join(folder, name), join(PHONE_ROOT, `${os}.js`));
    }
    const { exp } = getConfig(process.cwd(), { skipSDKVersionRequirement: true });
    writeFileSync(join(PHONE_ROOT, 'manifest.json'), JSON.stringify(exp));
  });
