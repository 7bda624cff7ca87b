import { tableManager } from '@/database/tableManager';
import { workers } from '@/database/tables/register';

export const WorkerManager = tableManager(workers);
