import { sql } from 'drizzle-orm';
import { tableManager } from '@/database/tableManager';
import { activityType } from '@/database/tables/lists';
import { api } from '@/services/api';
import { pullUnpaged } from '../shared/pullUnpaged';

/** The kinds of activity that the back end offers, with what lists and forms need to know of them. */
export const ActivityTypeManager = tableManager(activityType);

export const getAllActivityType = () => ActivityTypeManager.find(sql`ORDER BY name`);

/** Brings the whole catalogue each time; kinds that are no longer offered stay for their records. */
export const pullActivityTypes = () =>
  pullUnpaged(['activityType'], api.GET_ACTIVITIES_TYPE(), (writer, result) => {
    const now = Date.now();
    return ActivityTypeManager.storePulled(
      writer,
      (result?.[0]?.activityTypes ?? []).map(({ id, dynamicFormDataKey, ...type }) => ({
        ...type,
        sv_id: id,
        formKey: dynamicFormDataKey,
        created_at: now,
        updated_at: now,
      })),
    );
  });
