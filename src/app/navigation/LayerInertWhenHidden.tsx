import { type ReactNode, useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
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

/**
 * Time in milliseconds for which a new screen ignores taps. It is longer than the pause between the
 * two taps of a double tap.
 */
const GUARD_MS = 500;

/**
 * Ignores taps on a new screen for half a second. After a double tap on a button that opens the
 * screen, the second tap would otherwise press something on it.
 */
function DoubleTapGuard() {
  const [active, setActive] = useState(true);
  useEffect(() => {
    const timer = setTimeout(() => setActive(false), GUARD_MS);
    return () => clearTimeout(timer);
  }, []);
  // Android removes views that draw nothing, unless they have `collapsable={false}`. This view must
  // stay, because it blocks taps.
  return active && <View collapsable={false} style={StyleSheet.absoluteFill} />;
}
