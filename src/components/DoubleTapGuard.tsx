import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useClosedSheetCount } from './sheets/sheetQueue';

/**
 * Time in milliseconds for which taps are ignored after the controls under the user's finger have
 * changed. It is longer than the pause between the two taps of a double tap.
 */
export const IGNORE_TAPS_MS = 500;

/**
 * Returns true for half a second after the calling component was mounted, and after a sheet has
 * started to close.
 */
export function useIsIgnoringTaps() {
  const closedSheetCount = useClosedSheetCount();
  const [countAtEnd, setCountAtEnd] = useState<number>();
  useEffect(() => {
    const timer = setTimeout(() => setCountAtEnd(closedSheetCount), IGNORE_TAPS_MS);
    return () => clearTimeout(timer);
  }, [closedSheetCount]);
  return countAtEnd !== closedSheetCount;
}

/**
 * In a browser, a tap on the blocking view would otherwise take the focus away from a text field, and
 * the phone's keyboard would close.
 */
const keepFocus = { onMouseDown: (event: { preventDefault(): void }) => event.preventDefault() };

// Android removes views that draw nothing, unless they have `collapsable={false}`. This view must
// stay, because it blocks taps.
export const TapBlocker = () => (
  <View {...keepFocus} collapsable={false} style={StyleSheet.absoluteFill} />
);

/**
 * Covers a screen for half a second after it has opened, and after a sheet has started to close.
 * The second tap of a double tap would otherwise press something on it.
 */
export const DoubleTapGuard = () => useIsIgnoringTaps() && <TapBlocker />;
