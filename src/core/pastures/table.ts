import { tableManager } from '@/database/tableManager';
import { pastures } from '@/database/tables/register';

export const PastureManager = tableManager(pastures);
