import { ITEM_PER_PAGE } from '@/constants/app';
import { weaning } from '@/core/activities/kinds/weaning';
import { getHerdPage } from '@/core/animals/herd';
import { database } from '@/database/database';
import { type NewRow, tableManager } from '@/database/tableManager';
import { batches, weaningActivity } from '@/database/tables/activities';
import { animal } from '@/database/tables/register';
import { hardware } from '../../tests/hardware';
import { compare } from './compare';
import { plainInserts } from './plainInserts';

const HERD = 10_000;
const ACTIVITIES = 50_000;
const SELECTED = 1_000;

const animals = tableManager(animal);
const many = <Item>(count: number, make: (at: number) => Item) =>
  Array.from({ length: count }, (_, at) => make(at));

const herd = many(
  HERD,
  (at): NewRow<typeof animal> => ({
    sv_id: at + 1,
    visualId: `A-${at}`,
    eid: `98200012${at}`,
    pasture: 'North pasture',
    pastureId: at % 12,
    animalType: 'Cow',
    animalTypeId: (at % 5) + 1,
    animalStatus: 'Active',
    animalStatusId: at % 10 === 0 ? 3 : 1,
    breed: 'Angus',
    breedId: at % 7,
    birthDate: 1_600_000_000_000 + at,
    weight: 400 + (at % 200) / 2,
    cattleGroups: `[{"id":${at % 20},"name":"Heifers"}]`,
    multiGroupIds: [at % 20, 100],
    multiGroupNames: ['Heifers', 'Spring'],
    updated_at: 1_700_000_000_000 + ((at * 7919) % HERD) * 1000,
  }),
);

async function storeHerd() {
  for (let from = 0; from < HERD; from += ITEM_PER_PAGE) {
    const page = herd.slice(from, from + ITEM_PER_PAGE);
    await database.write((writer) => animals.storePulled(writer, page));
  }
}

/** A page of the herd, newest change first, with the day each animal was last weaned and the total. */
const herdPage = () =>
  getHerdPage({ STATUS: [1], TYPE: [1, 2, 3], ACTIVITY_TABLE_NAME: 'weaningActivity' });

/** The same in two statements that are ready. */
function bareHerdPage() {
  const file = hardware.database('my_database');
  const chosen = 'isDeleted = ? AND animalStatusId = ? AND animalTypeId IN (?, ?, ?)';
  const count = file.prepare(`SELECT count(*) FROM animal WHERE ${chosen}`);
  const page = file.prepare(`SELECT *,
    (SELECT max(movementDate) FROM weaningActivity WHERE animalId = animal.sv_id) AS lastDone
    FROM animal WHERE ${chosen} ORDER BY updated_at DESC LIMIT 30`);
  return () => [count.get(0, 1, 1, 2, 3), page.all(0, 1, 1, 2, 3)];
}

export async function databaseBenches(): Promise<void> {
  await database.open();

  await compare({
    name: `storing ${HERD} pulled animals`,
    prepare: database.clear,
    ours: storeHerd,
    bare: plainInserts([[animal, herd]]),
    atMost: 3,
  });

  await database.clear();
  await storeHerd();
  await database.write((writer) =>
    tableManager(weaningActivity).insert(
      writer,
      many(ACTIVITIES, (at) => ({
        sv_id: at + 1,
        animalId: ((at * 7919) % HERD) + 1,
        movementDate: 1_700_000_000_000 + at * 1000,
      })),
    ),
  );
  await compare({
    name: `a filtered page of ${HERD} animals with its total`,
    ours: herdPage,
    bare: bareHerdPage(),
    atMost: 2,
    within: 16,
  });

  const selected = (await animals.all()).slice(0, SELECTED);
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
  await compare({
    name: `recording one activity for ${SELECTED} animals`,
    prepare: () =>
      database.write(async (writer) => {
        await writer.delete(weaningActivity);
        await writer.delete(batches);
      }),
    ours: () => weaning.add(activity),
    bare: plainInserts([
      [batches, [{}]],
      [weaningActivity, recorded],
    ]),
    atMost: 3,
  });
}
