import { gt, sql } from 'drizzle-orm';
import { createTableManager } from '@/database/createTableManager';
import { entityType } from '@/database/tables/tasks';
import { api } from '@/services/api';
import { parseServerTime } from '@/utils/parseDates';
import { pullUnpaged } from '../shared/pullUnpaged';

const EntityTypeManager = createTableManager(entityType, { key: ['key'] });

/**
 * Returns the types of records to which a task can be linked, such as animals, in the order in
 * which the task form shows them.
 */
export const getEntityTypes = () =>
  EntityTypeManager.find(
    sql`WHERE ${gt(entityType.sortOrder, 0)} ORDER BY ${entityType.sortOrder}`,
  );

export const pullEntityTypes = () =>
  pullUnpaged(['entityType'], api.GET_ENTITY_TYPES(), (writer, { entityTypes }) =>
    EntityTypeManager.storePulled(
      writer,
      entityTypes.map(({ key, nameToDisplay, icon, sortOrder, createdOn, modifiedOn }) => ({
        key,
        nameToDisplay,
        icon,
        sortOrder,
        created_at: parseServerTime(createdOn).getTime(),
        updated_at: parseServerTime(modifiedOn).getTime(),
      })),
    ),
  );
