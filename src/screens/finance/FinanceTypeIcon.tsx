import { Icon } from '@/components/icons/Icon';
import { IconBackground } from '@/components/records/IconBackground';
import { FINANCE_TYPE } from '@/constants/finance';

const colorsByType = {
  income: { color: '#1B7A4E', background: '#DDF1E8' },
  expense: { color: '#9A4A12', background: '#F9E8D4' },
} as const;

export function FinanceTypeIcon({ type }: { type: number | null }) {
  const kind = type === FINANCE_TYPE.INCOME ? 'income' : 'expense';
  const { color, background } = colorsByType[kind];
  return (
    <IconBackground round size={36} background={background} aria-hidden>
      <Icon name={kind} size={20} color={color} />
    </IconBackground>
  );
}
