import { tableManager } from '@/database/tableManager';
import { workers } from '@/database/tables/ranch';

export const WorkerManager = tableManager(workers);
