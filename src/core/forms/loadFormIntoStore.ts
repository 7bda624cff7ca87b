import { createAsyncAction } from '@/store/asyncAction';
import type { Dispatch } from '@/store/store';
import { getFormData } from './readFormFromDatabase';

const readForm = createAsyncAction('GET_FORM', getFormData);

/** Puts the form of an activity into the Redux store. */
export const getForm = (formKey: string) => (dispatch: Dispatch) => {
  dispatch({ type: 'RESET_FORM' });
  return dispatch(readForm(formKey));
};
