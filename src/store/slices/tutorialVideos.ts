import { createReducer } from '../createReducer';
import type { TutorialCategory } from '../recordTypes';

const initial: { knowledgeBase: { data?: TutorialCategory[] } } = { knowledgeBase: {} };

/** A sign-out keeps the tutorial videos, because they are the same for all users. */
export const knowledgeBaseReducer = createReducer(initial, {
  GET_KNOWLEDGE_BASE_SUCCESS: (_, knowledgeBase) => ({ knowledgeBase }),
});
