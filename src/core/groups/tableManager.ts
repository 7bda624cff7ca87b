import { sql } from 'drizzle-orm';
import { cattleGroups } from '@/database/tables/animalsAndRanch';
import { createNameCopyingTableManager } from '../shared/tableManagerOfPasturesAndGroups';

/**
 * Lists the groups of an animal in the order in which `multiGroupIds` contains them. With a normal
 * JOIN, SQLite could change this order; with CROSS JOIN, it does not.
 */
const groupsOfAnimalSql = sql`json_each(iif(json_valid(multiGroupIds), multiGroupIds, '[]')) AS own
  CROSS JOIN cattlegroups AS cattleGroup ON cattleGroup.sv_id = own.value`;

export const GroupManager = createNameCopyingTableManager(
  cattleGroups,
  sql`UPDATE animal SET (cattleGroups, multiGroupNames) = (
        SELECT json_group_array(json_object('id', own.value, 'name', name)), json_group_array(name)
        FROM ${groupsOfAnimalSql}
      )
      WHERE EXISTS (
        SELECT 1 FROM ${groupsOfAnimalSql} WHERE instr(multiGroupNames, json_quote(name)) = 0
      )`,
);
