import type { useUnloadQuestion as Shared } from './unloadQuestion';

export const useUnloadQuestion: typeof Shared = () => {};
