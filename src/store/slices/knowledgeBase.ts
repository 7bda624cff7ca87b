import { createSlice, load } from '../slice';

export interface TutorialCategory {
  categoryTitle: string;
  /** The topics by which its videos are chosen. */
  combinedCategories: string[];
  videos: { id?: number | string; title: string; videoUrl: string; categories: string[] }[];
}

interface KnowledgeBaseState {
  loading: boolean;
  knowledgeBase: { data?: TutorialCategory[] };
}

const initial: KnowledgeBaseState = { loading: false, knowledgeBase: {} };

/** The tutorials are the same for everybody, so they outlive a sign-out. */
export const knowledgeBaseReducer = createSlice(
  initial,
  load('GET_KNOWLEDGE_BASE', { flag: 'loading', into: 'knowledgeBase' }),
);
