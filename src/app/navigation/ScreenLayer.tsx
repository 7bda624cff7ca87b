import { type ReactNode, useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { InertWhenHidden } from '@/platform/keyboardNavigation';

interface Props {
  hidden: boolean;
  children: ReactNode;
}

/**
 * Wraps one of several layers that cover each other, such as the menu and the tabs. Hidden layers
 * can't be reached with the keyboard.
 */
export const ScreenLayer = ({ hidden, children }: Props) => (
  <InertWhenHidden hidden={hidden}>
    {children}
    {!hidden && <DoubleTapGuard />}
  </InertWhenHidden>
);

/** Time for which taps are ignored. Longer than the pause between the two taps of a double tap. */
const GUARD_MS = 500;

/**
 * Ignores taps on a screen for half a second after it appears, because the second tap of a double
 * tap belongs to the previous screen.
 */
function DoubleTapGuard() {
  const [active, setActive] = useState(true);
  useEffect(() => {
    const timer = setTimeout(() => setActive(false), GUARD_MS);
    return () => clearTimeout(timer);
  }, []);
  // `collapsable={false}` is needed, because Android otherwise removes views that draw nothing.
  return active && <View collapsable={false} style={StyleSheet.absoluteFill} />;
}
