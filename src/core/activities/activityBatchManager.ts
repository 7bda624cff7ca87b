/*
 * Creates the table manager for the local table of activity batches.
 */
import { createTableManager } from '@/database/createTableManager';
import { batches } from '@/database/tables/activityBatches';

export const BatchManager = createTableManager(batches);
