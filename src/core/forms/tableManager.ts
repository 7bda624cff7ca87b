import { createTableManager } from '@/database/tableManager';
import { forms } from '@/database/tables/listsAndForms';

/** The activity forms that the server defines. Each of the newer kinds of activities has one. */
export const FormManager = createTableManager(forms);
