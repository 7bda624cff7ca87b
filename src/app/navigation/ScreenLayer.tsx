import { type ReactNode, useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { InertWhenHidden } from '@/platform/keyboardNavigation';

interface Props {
  hidden: boolean;
  children: ReactNode;
}

/** One of several screens that cover each other, such as the menu and the tabs. */
export const ScreenLayer = ({ hidden, children }: Props) => (
  <InertWhenHidden hidden={hidden}>
    {children}
    {!hidden && <DoubleTapGuard />}
  </InertWhenHidden>
);

/** Longer than the pause between the two taps of a double tap. */
const GUARD_MS = 500;

/**
 * Covers a screen for the first half second after it appears: the second tap of a double tap was
 * meant for the screen before.
 */
function DoubleTapGuard() {
  const [active, setActive] = useState(true);
  useEffect(() => {
    const timer = setTimeout(() => setActive(false), GUARD_MS);
    return () => clearTimeout(timer);
  }, []);
  // Android removes views that draw nothing unless told otherwise.
  return active && <View collapsable={false} style={StyleSheet.absoluteFill} />;
}
