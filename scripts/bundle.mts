import { runExpoExport } from './buildIfChanged';
import { buildWeb } from './webBuild';

/** Proves that the application can be built for every device that it runs on. */
await buildWeb();
for (const platform of ['android', 'ios'] as const) {
  console.log(`Building for ${platform} …`);
  await runExpoExport([platform], `dist/${platform}`);
}
