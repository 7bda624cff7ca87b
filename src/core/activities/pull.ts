import type { Writer } from '@/database/database';
import { api } from '@/services/api';
import type { ActivityRecord } from '@/services/records';
import { getDateTimeToUtc } from '@/utils/dates';
import { groupBy } from '@/utils/groupBy';
import { ITEM_PER_PAGE, pull } from '../shared/pull';
import { singleFlight } from '../shared/singleFlight';
import { kinds } from './catalogue';

async function store(writer: Writer, records: ActivityRecord[]) {
  const byType = groupBy(records, ({ activityTypeId }) => activityTypeId);
  for (const kind of kinds) await kind.storePulled(writer, byType.get(kind.typeId) ?? []);
}

export const pullActivities = singleFlight(() =>
  pull({
    key: 'activity',
    stampAtEnd: true,
    ask: (since, PageNo) =>
      api.GET_ACTIVITIES({
        PerPage: ITEM_PER_PAGE,
        PageNo,
        ...(since && { ModifiedOn: getDateTimeToUtc(since.time) }),
      }),
    read: ({ result, currentUtcDateTime }, page) => ({
      items: result.activites,
      stamp: result.activites.length ? currentUtcDateTime : undefined,
      more: page * ITEM_PER_PAGE < result.total,
    }),
    store,
  }),
);
