import { sql } from 'drizzle-orm';
import { tableManager } from '@/database/tableManager';
import { activityType } from '@/database/tables/lists';
import { api } from '@/services/api';
import { getCurrentUtcDateTime } from '@/utils/dates';
import { pull } from '../shared/pull';
import { singleFlight } from '../shared/singleFlight';

/** The kinds of activity that the back end offers, with what lists and forms need to know of them. */
export const ActivityTypeManager = tableManager(activityType);

export const getAllActivityType = () => ActivityTypeManager.find(sql`ORDER BY name`);

/** Brings the whole catalogue each time; kinds that are no longer offered stay for their records. */
export const pullActivityTypes = singleFlight(() =>
  pull({
    key: 'activityType',
    ask: () => api.GET_ACTIVITIES_TYPE(),
    read: ({ result }) => ({
      items: result?.[0]?.activityTypes ?? [],
      stamp: getCurrentUtcDateTime(),
    }),
    store: (writer, types) => {
      const now = Date.now();
      return ActivityTypeManager.storePulled(
        writer,
        types.map(({ id, dynamicFormDataKey, ...type }) => ({
          ...type,
          sv_id: id,
          formKey: dynamicFormDataKey,
          created_at: now,
          updated_at: now,
        })),
      );
    },
  }),
);
