import { eq } from 'drizzle-orm';
import { forms } from '@/database/tables/listsAndForms';
import { createAsyncAction } from '@/store/asyncAction';
import type { FormDefinition } from '@/store/recordTypes';
import type { Dispatch } from '@/store/store';
import { refreshAddedFormOptions } from './locallyAddedOptions';
import { FormManager } from './tableManager';

export async function getFormData(formKey: string): Promise<FormDefinition | undefined> {
  const form = await FormManager.first(eq(forms.dataKey, formKey));
  return form && { ...form, forms: await refreshAddedFormOptions(form.forms ?? []) };
}

const readForm = createAsyncAction('GET_FORM', getFormData);

/** Puts the form of an activity into the Redux store. */
export const getForm = (formKey: string) => (dispatch: Dispatch) => {
  dispatch({ type: 'RESET_FORM' });
  return dispatch(readForm(formKey));
};
