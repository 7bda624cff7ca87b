import { sql } from 'drizzle-orm';
import { pastures } from '@/database/tables/ranch';
import { tableManagerWithNameCopies } from '../shared/tableManagerWithNameCopies';

export const PastureManager = tableManagerWithNameCopies(
  pastures,
  sql`UPDATE animal SET pasture = place.name FROM pasturess AS place
      WHERE place.sv_id = animal.pastureId AND place.name <> animal.pasture`,
);
