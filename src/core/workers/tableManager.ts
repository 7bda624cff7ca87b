import { createTableManager } from '@/database/tableManager';
import { workers } from '@/database/tables/animalsAndRanch';

export const WorkerManager = createTableManager(workers);
