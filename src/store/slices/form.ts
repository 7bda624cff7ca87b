import type { FormDefinition } from '../rows';
import { createSlice, load, reload } from '../slice';

interface FormState {
  formLoading: boolean;
  /** The form of the activity that is being performed. */
  forms?: FormDefinition;
  allForms: FormDefinition[];
}

const initial: FormState = { formLoading: false, forms: undefined, allForms: [] };

export const formReducer = createSlice(
  initial,
  load('GET_ALL_FORM', 'formLoading', (_, { data }) => ({ allForms: data })),
  load('GET_FORM', 'formLoading', (_, { data }) => ({ forms: data })),
  load('UPDATE_FORM', 'formLoading', (_, { data }) => ({ forms: data })),
  reload({ ACTIVITIES_FROM: 'allForms' }, 'formLoading'),
  {
    RESET_FORM: () => ({ formLoading: false, forms: undefined }),
    LOGOUT_SUCCESS: () => initial,
  },
);
