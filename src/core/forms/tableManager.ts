import { tableManager } from '@/database/tableManager';
import { forms } from '@/database/tables/lists';

/** The forms that the back end defines, one for each of the newer kinds of activity. */
export const FormManager = tableManager(forms);
