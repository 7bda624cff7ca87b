import type { ReactNode } from 'react';

/**
 * Contains a view that users swipe horizontally, and in which a list or page scrolls vertically.
 * Only Android needs it.
 */
export const SwipeArea = ({ children }: { children: ReactNode }): ReactNode => children;
