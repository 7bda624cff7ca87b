import { databaseBenches } from './database';
import { startUpBenches } from './startUp';
import { syncBenches } from './sync';

/** One function for each area; a new one needs no more than a line here. */
const areas = [databaseBenches, syncBenches, startUpBenches];

async function run() {
  for (const benches of areas) await benches();
}

void run();
