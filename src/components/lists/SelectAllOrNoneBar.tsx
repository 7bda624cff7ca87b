import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useTranslate } from '@/localization/i18n';
import { useIsPhoneHeldSideways } from '@/platform/heldSideways';
import { Button } from '../Button';
import { joinTexts } from '../capitalization';
import { useActionRunner } from '../hooks/useActionRunner';
import { Text } from '../Text';
import { spacing, themeColors } from '../theme';
import { useHasLargeText } from '../userTextSize';

/**
 * Time in milliseconds for which the bar ignores taps after the user's first selection has made it
 * appear. The bar takes the place of the last records of the list. If the user is about to tap one of
 * them, "Select All" must not be pressed.
 */
const IGNORE_TAPS_MS = 800;

interface Props {
  of: 'ANIMAL' | 'PASTURE' | 'RECORD';
  count: number;
  onSelectNone: () => void;
  /**
   * Called when the user presses the button that selects all records. If this returns a promise,
   * the bar shows a spinner until the promise settles, and an error if it rejects.
   */
  onSelectAll?: () => unknown;
}

/**
 * Shows how many records are selected, with buttons that select all or none.
 * `<SelectAllOrNoneBar of="ANIMAL" count={3} onSelectNone={clear} onSelectAll={selectAll} />`
 */
export function SelectAllOrNoneBar({ of, count, onSelectNone, onSelectAll }: Props) {
  const t = useTranslate();
  const { attempt, busy, toast } = useActionRunner();
  // Some screens show the bar before anything is selected. There, it never ignores taps.
  const [ignoresTaps, setIgnoresTaps] = useState(count > 0);
  useEffect(() => {
    const timer = setTimeout(() => setIgnoresTaps(false), IGNORE_TAPS_MS);
    return () => clearTimeout(timer);
  }, []);
  const largeText = useHasLargeText();
  const sideways = useIsPhoneHeldSideways();
  const buttonsBelow = largeText && !sideways;
  const selectAll = () => attempt('list: select all', async () => onSelectAll?.());
  return (
    <View style={styles.bar}>
      {toast && <View style={styles.line}>{toast}</View>}
      <Text variant="strong" role="status" style={[styles.text, buttonsBelow && styles.line]}>
        {joinTexts(count, t(count > 1 ? `${of}S_SELECTED` : `${of}_SELECTED`))}
      </Text>
      <Button
        small
        look="quiet"
        label={t('DE_SELECT_ALL')}
        onPress={onSelectNone}
        style={buttonsBelow && styles.firstButton}
      />
      {onSelectAll && (
        <Button small look="quiet" label={t('SELECT_ALL')} loading={busy} onPress={selectAll} />
      )}
      {/* Android removes empty views, unless they have `collapsable={false}`. */}
      {ignoresTaps && <View collapsable={false} style={StyleSheet.absoluteFill} />}
    </View>
  );
}

const styles = StyleSheet.create({
  bar: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    gap: spacing.xs,
    paddingHorizontal: spacing.edge,
    backgroundColor: themeColors.page,
  },
  text: { flex: 1, minWidth: 72 },
  // Aligns the button's text with the text above it.
  firstButton: { marginLeft: -spacing.xs },
  line: { flexBasis: '100%', paddingTop: spacing.s },
});
