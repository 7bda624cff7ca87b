import type { TutorialCategory } from '../rows';
import { createSlice, load } from '../slice';

interface KnowledgeBaseState {
  loading: boolean;
  knowledgeBase: { data?: TutorialCategory[] };
}

const initial: KnowledgeBaseState = { loading: false, knowledgeBase: {} };

/** The tutorials are the same for everybody, so they outlive a sign-out. */
export const knowledgeBaseReducer = createSlice(
  initial,
  load('GET_KNOWLEDGE_BASE', 'loading', (_, knowledgeBase) => ({ knowledgeBase })),
);
