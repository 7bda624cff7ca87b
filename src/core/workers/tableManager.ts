import { createTableManager } from '@/database/createTableManager';
import { workers } from '@/database/tables/animalsAndRanch';

export const WorkerManager = createTableManager(workers);
