import type { useConfirmUnload as Shared } from './confirmUnload';

export const useConfirmUnload: typeof Shared = () => {};
