import { sql } from 'drizzle-orm';
import { ActivityTypeManager } from './pullAndReadActivityTypes';

export const getAllActivityType = () => ActivityTypeManager.find(sql`ORDER BY name`);
