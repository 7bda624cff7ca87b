import { eq } from 'drizzle-orm';
import { createTableManager } from '@/database/createTableManager';
import { earTagColor, ranch } from '@/database/tables/animalsAndRanch';
import { enums } from '@/database/tables/listsAndForms';

export const RanchManager = createTableManager(ranch);

export const EarTagColorManager = createTableManager(earTagColor);

/**
 * The values of all choice lists, such as breeds. Values of different lists can have the same
 * server id.
 */
export const ListValueManager = createTableManager(enums, {
  key: ['entityType', 'sv_id'],
  pendingChange: eq(enums.isUpdate, 1),
});
