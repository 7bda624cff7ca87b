import type { TutorialCategory } from '../rows';
import { createSlice } from '../slice';

const initial: { knowledgeBase: { data?: TutorialCategory[] } } = { knowledgeBase: {} };

/** The tutorials are the same for everybody, so they outlive a sign-out. */
export const knowledgeBaseReducer = createSlice(initial, {
  GET_KNOWLEDGE_BASE_SUCCESS: (_, knowledgeBase) => ({ knowledgeBase }),
});
