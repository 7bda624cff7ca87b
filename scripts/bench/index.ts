import { startBackend } from '../../backend/server';
import { buildWeb, WEB_ROOT } from '../webBuild';
import { browserBenches } from './browser';
import { databaseBenches } from './database';
import { firstLoadBench } from './firstLoad';
import { recordingBenches } from './recording';
import { slowPhoneBenches } from './slowPhone';

/** One function for each area; a new one needs no more than a line here. */
const areas = [firstLoadBench, databaseBenches, recordingBenches, browserBenches, slowPhoneBenches];

async function run() {
  await buildWeb();
  const ranch = { animals: 10_000, activities: 50_000 };
  const backend = await startBackend({ webRoot: WEB_ROOT, ranch });
  for (const benches of areas) await benches(backend);
  await backend.close();
}

void run();
