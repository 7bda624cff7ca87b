import { sql } from 'drizzle-orm';
import { createTableManager } from '@/database/createTableManager';
import { activityType } from '@/database/tables/listsAndForms';
import { api } from '@/services/api';
import { pullUnpaged } from '../shared/pullUnpaged';

/** The activity types that the server offers. */
export const ActivityTypeManager = createTableManager(activityType);

/**
 * Pulls all activity types each time. Types that the server no longer offers are kept, because
 * activities refer to them.
 */
export const pullActivityTypes = () =>
  pullUnpaged(['activityType'], api.GET_ACTIVITIES_TYPE(), (writer, result) => {
    const now = Date.now();
    return ActivityTypeManager.storePulled(
      writer,
      (result?.[0]?.activityTypes ?? []).map((type) => ({
        sv_id: type.id,
        name: type.name,
        activityKey: type.activityKey,
        formKey: type.dynamicFormDataKey,
        isHidden: type.isHidden,
        isNew: type.isNew,
        smartCard: type.smartCard,
        svgIcon: type.svgIcon,
        created_at: now,
        updated_at: now,
      })),
    );
  });

export const getAllActivityType = () => ActivityTypeManager.find(sql`ORDER BY name`);
