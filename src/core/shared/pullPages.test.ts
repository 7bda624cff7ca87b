import { database } from '@/database/database';
import type { PageQuery } from '@/services/apiTypes';
import { seededRandom } from '../../../backend/demo/seededRandom';
import type { ChangedRecord } from './pageReader';
import { pullPages } from './pullPages';

const HERD = 1000;
const all = Array.from({ length: HERD }, (_, at) => at + 1);

/** Activities and workers can't be asked for in an order, so the back end chooses one. */
const orders = {
  'the oldest first': (list: ChangedRecord[]) => list,
  'the newest first': (list: ChangedRecord[]) => list.toReversed(),
  'by number': (list: ChangedRecord[]) => list.toSorted((one, other) => one.id - other.id),
};

/** A list as back ends keep it: a change is the latest, and a change of many has one moment. */
function herd(ordered: (list: ChangedRecord[]) => ChangedRecord[]) {
  let now = Date.now();
  let list: ChangedRecord[] = [];
  return {
    change(ids: number[]) {
      now += 1;
      const modifiedOn = new Date(now).toISOString();
      const changed = ids.map((id) => ({ id, modifiedOn }));
      list = [...list.filter(({ id }) => !ids.includes(id)), ...changed];
    },
    page({ PerPage, PageNo }: PageQuery, since = 0) {
      const later = list.filter(({ modifiedOn }) => Date.parse(modifiedOn) > since);
      return ordered(later).slice((PageNo - 1) * PerPage, PageNo * PerPage);
    },
  };
}

beforeEach(() => database.open());
afterEach(() => database.clear());

const histories = Object.entries(orders).flatMap(([order, ordered]) =>
  Array.from({ length: 30 }, (_, at) => [order, at + 1, ordered] as const),
);

test.each(histories)(
  'nothing is missed while others work and the line breaks: %s (%i)',
  async (_order, seed, ordered) => {
    const luck = seededRandom(seed);
    const { change, page } = herd(ordered);
    for (const id of all) change([id]);
    if (luck.happens(0.7)) change(luck.pickSome(all, luck.whole(150, HERD)));
    let unrest = luck.whole(5, 60);
    const known = new Map<number, string>();
    const pull = () =>
      pullPages({
        key: 'animal',
        async request({ ModifiedOn = '', ...asked }) {
          for (let wait = luck.whole(0, 5); wait > 0; wait--) await new Promise(setImmediate);
          unrest -= 1;
          if (unrest > 0 && luck.happens(0.3)) change(luck.pickSome(all, luck.whole(1, 5)));
          if (unrest > 0 && luck.happens(0.1)) throw new Error('The line broke');
          const result = page(asked, Date.parse(ModifiedOn));
          return { statusCode: 200, success: true, message: '', errors: [], result };
        },
        items: (result) => result,
        async store(_writer, items) {
          for (const { id, modifiedOn } of items) known.set(id, modifiedOn);
        },
      });
    while (unrest > 0) await pull().catch(() => {});
    await pull();
    expect([...known].sort(([one], [other]) => one - other)).toEqual(
      page({ PerPage: HERD, PageNo: 1 })
        .map(({ id, modifiedOn }) => [id, modifiedOn])
        .sort(([one], [other]) => Number(one) - Number(other)),
    );
  },
);
