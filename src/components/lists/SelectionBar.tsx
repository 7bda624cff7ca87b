import { StyleSheet, View } from 'react-native';
import { useTranslate } from '@/localization/i18n';
import { Button } from '../Button';
import { Text } from '../Text';
import { space, tone } from '../theme';

interface Props {
  /** "3 Animals Selected" */
  text: string;
  onNone: () => void;
  onAll?: () => void;
}

/** How many are chosen, with the two buttons that change it. `<SelectionBar text={…} onNone={clear} onAll={all} />` */
export function SelectionBar({ text, onNone, onAll }: Props) {
  const t = useTranslate();
  return (
    <View style={styles.bar}>
      <Text variant="item" role="status" style={styles.text}>
        {text}
      </Text>
      <Button look="quiet" label={t('DE_SELECT_ALL')} onPress={onNone} />
      {onAll && <Button look="quiet" label={t('SELECT_ALL')} onPress={onAll} />}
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
});
