import { tableManager } from '@/database/tableManager';
import { cattleGroups } from '@/database/tables/register';

export const GroupManager = tableManager(cattleGroups);
