import { StyleSheet, View } from 'react-native';
import { useTranslate } from '@/localization/i18n';
import { Button } from '../Button';
import { useAttempt } from '../hooks/useAttempt';
import { Text } from '../Text';
import { useLargeText } from '../textScale';
import { space, tone } from '../theme';
import { joinTexts } from '../titleCase';

interface Props {
  of: 'ANIMAL' | 'PASTURE' | 'RECORD';
  count: number;
  onSelectNone: () => void;
  /** May give a promise: the bar shows that the choice is on its way, or why it failed. */
  onSelectAll?: () => unknown;
}

/** How many are chosen, with the two buttons that change it. `<SelectionBar of="ANIMAL" count={3} onNone={clear} onAll={all} />` */
export function SelectionBar({ of, count, onSelectNone: onNone, onSelectAll: onAll }: Props) {
  const t = useTranslate();
  const { attempt, busy, toast } = useAttempt();
  const all = () => attempt('list: select all', async () => onAll?.());
  return (
    <View style={styles.bar}>
      {toast && <View style={styles.line}>{toast}</View>}
      <Text variant="strong" role="status" style={[styles.text, useLargeText() && styles.line]}>
        {joinTexts(count, t(count > 1 ? `${of}S_SELECTED` : `${of}_SELECTED`))}
      </Text>
      <Button small look="quiet" label={t('DE_SELECT_ALL')} onPress={onNone} />
      {onAll && <Button small look="quiet" label={t('SELECT_ALL')} loading={busy} onPress={all} />}
    </View>
  );
}

const styles = StyleSheet.create({
  bar: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    gap: space.xs,
    paddingHorizontal: space.edge,
    backgroundColor: tone.page,
  },
  text: { flex: 1, minWidth: 72 },
  line: { flexBasis: '100%' },
});
