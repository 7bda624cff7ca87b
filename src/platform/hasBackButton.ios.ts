import type { hasBackButton as HasBackButton } from './hasBackButton';

export const hasBackButton: typeof HasBackButton = false;
