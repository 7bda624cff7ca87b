import { createTableManager } from '@/database/tableManager';
import { workers } from '@/database/tables/ranch';

export const WorkerManager = createTableManager(workers);
