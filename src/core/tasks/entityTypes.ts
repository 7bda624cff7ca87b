import { gt, sql } from 'drizzle-orm';
import { tableManager } from '@/database/tableManager';
import { entityType } from '@/database/tables/lists';
import { api } from '@/services/api';
import { readStamp } from '@/utils/dates';
import { pullWhole } from '../shared/pullWhole';

const EntityTypeManager = tableManager(entityType, { match: ['key'] });

/** What a task can be linked to, in the order in which it is offered. */
export const getEntityTypes = () =>
  EntityTypeManager.find(
    sql`WHERE ${gt(entityType.sortOrder, 0)} ORDER BY ${entityType.sortOrder}`,
  );

export const pullEntityTypes = () =>
  pullWhole(['entityType'], api.GET_ENTITY_TYPES(), (writer, { entityTypes }) =>
    EntityTypeManager.storePulled(
      writer,
      entityTypes.map(({ key, nameToDisplay, icon, sortOrder, createdOn, modifiedOn }) => ({
        key,
        nameToDisplay,
        icon,
        sortOrder,
        created_at: readStamp(createdOn).getTime(),
        updated_at: readStamp(modifiedOn).getTime(),
      })),
    ),
  );
