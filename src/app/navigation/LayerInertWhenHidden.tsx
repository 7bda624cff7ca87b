import type { ReactNode } from 'react';
import { DoubleTapGuard } from '@/components/DoubleTapGuard';
import { InertWhenHidden } from '@/platform/keyboardNavigation';

interface Props {
  hidden: boolean;
  children: ReactNode;
}

/**
 * Contains one of several layers that lie on top of each other, such as the menu above the tabs.
 * The keyboard can't reach controls in a covered layer.
 */
export const LayerInertWhenHidden = ({ hidden, children }: Props) => (
  <InertWhenHidden hidden={hidden}>
    {children}
    {!hidden && <DoubleTapGuard />}
  </InertWhenHidden>
);
