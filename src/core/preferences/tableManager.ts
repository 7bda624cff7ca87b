import { createSingleRowTableManager } from '@/database/singleRowTableManager';
import { userPreferences } from '@/database/tables/userAndRanchPreferences';

/** The preferences of the ranch, such as its units and its currency. */
export const RanchPreferences = createSingleRowTableManager(userPreferences);
