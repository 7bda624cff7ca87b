import { sql } from 'drizzle-orm';
import { pastures } from '@/database/tables/register';
import { placeManager } from '../shared/placeManager';

export const PastureManager = placeManager(
  pastures,
  sql`UPDATE animal SET pasture = place.name FROM pasturess AS place
      WHERE place.sv_id = animal.pastureId AND place.name <> animal.pasture`,
);
