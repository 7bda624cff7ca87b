import { createReducer } from '../createReducer';
import type { TutorialCategory } from '../rows';

const initial: { knowledgeBase: { data?: TutorialCategory[] } } = { knowledgeBase: {} };

/** The tutorials are the same for everybody, so they outlive a sign-out. */
export const knowledgeBaseReducer = createReducer(initial, {
  GET_KNOWLEDGE_BASE_SUCCESS: (_, knowledgeBase) => ({ knowledgeBase }),
});
