import { runExpoExport } from './buildIfChanged';
import { buildWeb } from './webBuild';

/** Checks that the app can be built for Android, iOS and browsers. */
await buildWeb();
for (const platform of ['android', 'ios'] as const) {
  console.log(`Building for ${platform} …`);
  await runExpoExport([platform], `dist/${platform}`);
}
