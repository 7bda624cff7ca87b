import { database } from '@/database/database';
import type { PageQuery, Timestamps } from '@/services/apiTypes';
import { createSeededRandom } from '../../../backend/demo/seededRandom';
import { pullChangesByPage } from './pullChangesByPage';

const HERD = 1000;
const all = Array.from({ length: HERD }, (_, at) => at + 1);

/**
 * The orders in which a server may return records. Requests for activities and workers can't choose
 * the order.
 */
const orders = {
  'the oldest first': (list: Timestamps[]) => list,
  'the newest first': (list: Timestamps[]) => list.toReversed(),
  'by number': (list: Timestamps[]) => list.toSorted((one, other) => one.id - other.id),
  'without modifiedOn until the first change': (list: Timestamps[]) =>
    list.map((record) =>
      record.modifiedOn === record.createdOn ? { ...record, modifiedOn: null } : record,
    ),
};

/**
 * Simulates the server's list of animals. Animals that are changed together get the same
 * `modifiedOn`.
 */
function createServer(ordered: (list: Timestamps[]) => Timestamps[]) {
  let now = Date.now();
  let list: Timestamps[] = [];
  return {
    change(ids: number[]) {
      now += 1;
      const modifiedOn = new Date(now).toISOString();
      const changed = ids.map((id) => ({
        id,
        createdOn: list.find((record) => record.id === id)?.createdOn ?? modifiedOn,
        modifiedOn,
      }));
      list = [...list.filter(({ id }) => !ids.includes(id)), ...changed];
    },
    page({ PerPage, PageNo }: PageQuery, since = 0) {
      const later = list.filter(({ modifiedOn }) => Date.parse(modifiedOn ?? '') > since);
      return ordered(later).slice((PageNo - 1) * PerPage, PageNo * PerPage);
    },
  };
}

beforeEach(() => database.open());
afterEach(() => database.clear());

test('a pull requests only the changes since the previous pull', async () => {
  const { change, page } = createServer(orders['the oldest first']);
  for (const id of all) change([id]);
  const pull = async () => {
    const pulled: number[] = [];
    await pullChangesByPage({
      key: 'animal',
      perPage: 50,
      request: async ({ ModifiedOn = '', ...requestedPage }) => ({
        statusCode: 200,
        success: true,
        message: '',
        errors: [],
        result: page(requestedPage, Date.parse(ModifiedOn)),
      }),
      items: (result) => result,
      store: async (_writer, items) => void pulled.push(...items.map(({ id }) => id)),
    });
    return pulled;
  };
  await pull();
  change([7]);
  expect(await pull()).toEqual([7]);
});

const histories = Object.entries(orders).flatMap(([order, ordered]) =>
  Array.from({ length: 30 }, (_, at) => [order, at + 1, ordered] as const),
);

test.each(histories)(
  'no record is missed despite concurrent changes and lost connections: %s (%i)',
  async (_order, seed, ordered) => {
    const random = createSeededRandom(seed);
    const { change, page } = createServer(ordered);
    for (const id of all) {
      change([id]);
      if (random.happens(0.2)) change([random.whole(1, id)]);
    }
    if (random.happens(0.7)) change(random.pickSome(all, random.whole(150, HERD)));
    let disturbances = random.whole(5, 60);
    const pulled = new Map<number, Timestamps['modifiedOn']>();
    const pull = () =>
      pullChangesByPage({
        key: 'animal',
        async request({ ModifiedOn = '', ...requestedPage }) {
          for (let wait = random.whole(0, 5); wait > 0; wait--) await new Promise(setImmediate);
          disturbances -= 1;
          if (disturbances > 0 && random.happens(0.3))
            change(random.pickSome(all, random.whole(1, 5)));
          if (disturbances > 0 && random.happens(0.1)) throw new Error('Connection lost');
          const result = page(requestedPage, Date.parse(ModifiedOn));
          return { statusCode: 200, success: true, message: '', errors: [], result };
        },
        items: (result) => result,
        async store(_writer, items) {
          for (const { id, modifiedOn } of items) pulled.set(id, modifiedOn);
        },
      });
    while (disturbances > 0) await pull().catch(() => {});
    await pull();
    expect([...pulled].sort(([one], [other]) => one - other)).toEqual(
      page({ PerPage: HERD, PageNo: 1 })
        .map(({ id, modifiedOn }) => [id, modifiedOn])
        .sort(([one], [other]) => Number(one) - Number(other)),
    );
  },
);
