import { createSliceReducer } from '../createSliceReducer';
import type { TutorialCategory } from '../recordTypes';

const initial: { knowledgeBase: { data?: TutorialCategory[] } } = { knowledgeBase: {} };

/** A sign-out keeps the tutorial videos, because they are the same for all users. */
export const knowledgeBaseReducer = createSliceReducer(initial, {
  GET_KNOWLEDGE_BASE_SUCCESS: (_, knowledgeBase) => ({ knowledgeBase }),
});
