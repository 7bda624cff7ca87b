import { Icon } from '@/components/icons/Icon';
import { Tile } from '@/components/records/Tile';
import { FINANCE_TYPE } from '@/constants/serverIds';

const looks = {
  income: { color: '#1B7A4E', ground: '#DDF1E8' },
  expense: { color: '#9A4A12', ground: '#F9E8D4' },
} as const;

/** Money that comes in, or goes out. */
export function FinanceTypeIcon({ type }: { type: number | null }) {
  const kind = type === FINANCE_TYPE.INCOME ? 'income' : 'expense';
  const { color, ground } = looks[kind];
  return (
    <Tile round size={36} background={ground} aria-hidden>
      <Icon name={kind} size={20} color={color} />
    </Tile>
  );
}
