import { eq } from 'drizzle-orm';
import { tableManager } from '@/database/tableManager';
import { enums } from '@/database/tables/lists';

/** The values of all lists. A server id is unique only within one list. */
export const ListValueManager = tableManager(enums, {
  key: ['entityType', 'sv_id'],
  pendingChange: eq(enums.isUpdate, 1),
});
