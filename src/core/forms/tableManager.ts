import { tableManager } from '@/database/tableManager';
import { forms } from '@/database/tables/lists';

/** The forms that the server defines, one for each of the newer kinds of activities. */
export const FormManager = tableManager(forms);
