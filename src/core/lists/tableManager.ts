import { eq } from 'drizzle-orm';
import { tableManager } from '@/database/tableManager';
import { enums } from '@/database/tables/lists';

/** The values of all lists. Values of different lists can have the same server id. */
export const ListValueManager = tableManager(enums, {
  key: ['entityType', 'sv_id'],
  pendingChange: eq(enums.isUpdate, 1),
});
