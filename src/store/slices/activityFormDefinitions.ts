import { createSliceReducer } from '../createSliceReducer';
import type { FormDefinition } from '../recordTypes';

interface FormState {
  /** The form that the server has defined for the activity that the user is recording. */
  forms?: FormDefinition;
  allForms: FormDefinition[];
}

const initial: FormState = { forms: undefined, allForms: [] };

export const formReducer = createSliceReducer(initial, {
  ACTIVITIES_FROM: ({ allForms }, { data = allForms }) => ({ allForms: data }),
  GET_FORM_SUCCESS: (_, { data }) => ({ forms: data }),
  UPDATE_FORM_SUCCESS: ({ forms }, { data = forms }) => ({ forms: data }),
  RESET_FORM: () => ({ forms: undefined }),
  LOGOUT_SUCCESS: () => initial,
});
