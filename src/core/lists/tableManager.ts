import { eq } from 'drizzle-orm';
import { tableManager } from '@/database/tableManager';
import { enums } from '@/database/tables/lists';

/** The values of all lists. Numbers name a value only within its list. */
export const ListValueManager = tableManager(enums, {
  key: ['entityType', 'sv_id'],
  pendingChange: eq(enums.isUpdate, 1),
});
