import { startBackend } from '../../backend/server';
import { buildWeb, WEB_ROOT } from '../webBuild';
import { runActivityRecordingBenches } from './activityRecording';
import { runBrowserBenches } from './browserBenches';
import { runDatabaseBenches } from './databaseBenches';
import { runFirstDownloadBench } from './firstDownload';
import { runSlowPhoneBenches } from './slowPhoneBenches';

/**
 * All benchmarks in the order in which they run. `runFirstDownloadBench` must be the first, because
 * `runDatabaseBenches` and `runActivityRecordingBenches` need the data that it downloads.
 */
const benchmarks = [
  runFirstDownloadBench,
  runDatabaseBenches,
  runActivityRecordingBenches,
  runBrowserBenches,
  runSlowPhoneBenches,
];

async function run() {
  await buildWeb();
  const ranch = { animals: 10_000, activities: 50_000 };
  const backend = await startBackend({ webRoot: WEB_ROOT, ranch });
  for (const runBenchmarks of benchmarks) await runBenchmarks(backend);
  await backend.close();
}

void run();
