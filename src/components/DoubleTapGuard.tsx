import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useClosedSheetCount } from './sheets/sheetQueue';

/**
 * Time in milliseconds for which taps are ignored after the controls under the user's finger have
 * changed. It is longer than the pause between the two taps of a double tap.
 */
export const IGNORE_TAPS_MS = 500;

/**
 * Covers a screen or sheet for half a second after it has opened, and after a sheet has started to
 * close. The second tap of a double tap would otherwise press something on it.
 */
export const DoubleTapGuard = () => <TapBlocker key={useClosedSheetCount()} />;

function TapBlocker() {
  const [active, setActive] = useState(true);
  useEffect(() => {
    const timer = setTimeout(() => setActive(false), IGNORE_TAPS_MS);
    return () => clearTimeout(timer);
  }, []);
  // Android removes views that draw nothing, unless they have `collapsable={false}`. This view must
  // stay, because it blocks taps.
  return active && <View collapsable={false} style={StyleSheet.absoluteFill} />;
}
