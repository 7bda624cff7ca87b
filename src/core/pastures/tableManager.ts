import { sql } from 'drizzle-orm';
import { pastures } from '@/database/tables/ranch';
import { tableManagerWithNameCopies } from '../shared/tableManagerWithNameCopies';

export const PastureManager = tableManagerWithNameCopies(
  pastures,
  sql`UPDATE animal SET pasture = renamed.name FROM pasturess AS renamed
      WHERE renamed.sv_id = animal.pastureId AND renamed.name <> animal.pasture`,
);
