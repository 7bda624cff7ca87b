import { databaseBenches } from './database';

/** One function for each area; a new one needs no more than a line here. */
const areas = [databaseBenches];

async function run() {
  for (const benches of areas) await benches();
}

void run();
