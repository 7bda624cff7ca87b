import { startBackend } from '../../backend/server';
import { buildWeb, WEB_ROOT } from '../webBuild';
import { activityRecordingBenches } from './activityRecording';
import { browserBenches } from './browserBenches';
import { databaseBenches } from './databaseBenches';
import { firstDownloadBench } from './firstDownload';
import { slowPhoneBenches } from './slowPhoneBenches';

/**
 * All benchmarks in the order in which they run. `firstDownloadBench` must be the first, because it
 * fills the database for the two after it.
 */
const benchmarks = [
  firstDownloadBench,
  databaseBenches,
  activityRecordingBenches,
  browserBenches,
  slowPhoneBenches,
];

async function run() {
  await buildWeb();
  const ranch = { animals: 10_000, activities: 50_000 };
  const backend = await startBackend({ webRoot: WEB_ROOT, ranch });
  for (const runBenchmarks of benchmarks) await runBenchmarks(backend);
  await backend.close();
}

void run();
