import { createTableManager } from '@/database/createTableManager';
import { forms } from '@/database/tables/listsAndForms';

/**
 * The forms that the server defines for activities. Older kinds of activities have no such form.
 */
export const FormManager = createTableManager(forms);
