import { sql } from 'drizzle-orm';
import { pastures } from '@/database/tables/animalsAndRanch';
import { createNameCopyingTableManager } from '../shared/tableManagerOfPasturesAndGroups';

export const PastureManager = createNameCopyingTableManager(
  pastures,
  sql`UPDATE animal SET pasture = renamed.name FROM pasturess AS renamed
      WHERE renamed.sv_id = animal.pastureId AND renamed.name <> animal.pasture`,
);
