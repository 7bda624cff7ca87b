import { StyleSheet, View } from 'react-native';
import { Icon } from '@/components/icons/Icon';
import { radius } from '@/components/theme';
import { FINANCE_TYPE } from '@/constants/ids';

const looks = {
  income: { color: '#1B7A4E', ground: '#DDF1E8' },
  expense: { color: '#9A4A12', ground: '#F9E8D4' },
} as const;

/** Money that comes in, or goes out. */
export function KindIcon({ type }: { type: number | null }) {
  const kind = type === FINANCE_TYPE.INCOME ? 'income' : 'expense';
  const { color, ground } = looks[kind];
  return (
    <View aria-hidden style={[styles.circle, { backgroundColor: ground }]}>
      <Icon name={kind} size={20} color={color} />
    </View>
  );
}

const styles = StyleSheet.create({
  circle: {
    width: 36,
    height: 36,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.full,
  },
});
