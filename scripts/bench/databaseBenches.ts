import { DEFAULT_DATE } from '@/constants/sync';
import { weaning } from '@/core/activities/kinds/weighings';
import { getHerdPage } from '@/core/animals/herdQueries';
import { AnimalMapDTOTOModel } from '@/core/animals/mapping';
import { AnimalManager } from '@/core/animals/tableManager';
import { database } from '@/database/database';
import { batches } from '@/database/tables/activityBatches';
import { weaningActivity } from '@/database/tables/activityTables';
import { animal } from '@/database/tables/animalsAndRanch';
import { api } from '@/services/api';
import { hardware } from '../../tests/helpers/simulatedPhoneHardware';
import { compareWithSimplerCode } from './compareWithSimplerCode';
import { createPlainInsert } from './plainInserts';

const SELECTED = 1_000;
/** Number of rows that the app stores in one transaction when it downloads changes. */
const ROWS_AT_ONCE = 800;

const openDatabaseFile = () => hardware.database('my_database');

/**
 * Reads a page of the list of animals from the database, the latest changed animal first. Also
 * reads the total number of animals, and when each animal was last weaned.
 */
const herdPage = () =>
  getHerdPage({ STATUS: [1], TYPE: [1, 2, 3], ACTIVITY_TABLE_NAME: 'weaningActivity' });

/**
 * Returns a function that reads a page of the herd list with two prepared SQL statements, as a
 * baseline for the app.
 */
function plainHerdPage() {
  const chosen = 'isDeleted = ? AND animalStatusId = ? AND animalTypeId IN (?, ?, ?)';
  const count = openDatabaseFile().prepare(`SELECT count(*) FROM animal WHERE ${chosen}`);
  const page = openDatabaseFile().prepare(`SELECT *,
    (SELECT max(movementDate) FROM weaningActivity WHERE animalId = animal.sv_id) AS lastDone
    FROM animal WHERE ${chosen} ORDER BY updated_at DESC, visualId LIMIT 30`);
  return () => [count.get(0, 1, 1, 2, 3), page.all(0, 1, 1, 2, 3)];
}

/**
 * Measures reading and writing in the database that `runFirstDownloadBench` has filled, because the
 * rows of this database are as large as those of a real ranch.
 */
export async function runDatabaseBenches(): Promise<void> {
  const herd = await AnimalManager.all();
  const selected = herd.slice(0, SELECTED);

  await compareWithSimplerCode({
    name: `a filtered page of ${herd.length} animals with its total`,
    rounds: 100,
    measured: herdPage,
    baseline: plainHerdPage(),
    maxRatio: 3,
    maxMs: 10,
  });

  const byId = openDatabaseFile().prepare('SELECT * FROM animal WHERE id = ?');
  await compareWithSimplerCode({
    name: `${SELECTED} animals, one by one`,
    rounds: 100,
    async measured() {
      for (const { id } of selected) await AnimalManager.byLocalId(id);
    },
    baseline: () => selected.map(({ id }) => byId.get(id)),
    maxRatio: 3,
    maxMs: 50,
  });

  const activity = {
    userId: 1,
    activityType: 'Weaning',
    activityDate: Date.now(),
    activityCreatedOn: Date.now(),
    notes: '',
    animals: selected.map(({ id, sv_id, visualId }) => ({
      id: sv_id,
      animalLocalId: id,
      visualId,
      date: Date.now(),
      weight: '512.5',
    })),
  };
  const recorded = await weaning.add(activity);
  await compareWithSimplerCode({
    name: `recording one activity for ${SELECTED} animals`,
    prepare: () =>
      database.write(async (writer) => {
        await writer.delete(weaningActivity);
        await writer.delete(batches);
      }),
    measured: () => weaning.add(activity),
    baseline: createPlainInsert([
      [batches, [{}]],
      [weaningActivity, recorded],
    ]),
    maxRatio: 4,
  });

  const everything = { ModifiedOn: DEFAULT_DATE, PerPage: herd.length, PageNo: 1 };
  const { result } = await api.FILTER_ANIMALS(everything);
  const pulled = (result?.animals ?? []).map(AnimalMapDTOTOModel);
  await compareWithSimplerCode({
    name: `storing ${herd.length} pulled animals`,
    rounds: 40,
    prepare: () => database.write((writer) => writer.delete(animal)),
    async measured() {
      for (let from = 0; from < pulled.length; from += ROWS_AT_ONCE) {
        const page = pulled.slice(from, from + ROWS_AT_ONCE);
        await database.write((writer) => AnimalManager.storePulled(writer, page));
      }
    },
    baseline: createPlainInsert([[animal, herd]], ROWS_AT_ONCE),
    maxRatio: 2.5,
  });
}
