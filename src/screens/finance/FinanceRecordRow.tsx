import { StyleSheet, View } from 'react-native';
import { selectedName } from '@/components/fields/listItem';
import { SelectionMark } from '@/components/fields/SelectionMark';
import { Chip, Chips } from '@/components/records/Chip';
import { Row } from '@/components/records/Row';
import { Touchable } from '@/components/Touchable';
import { size, space, tone } from '@/components/theme';
import { FINANCE_TYPES_TRANSLATION } from '@/constants/selectOptions';
import { useTranslate } from '@/localization/i18n';
import type { Translate } from '@/localization/translationKey';
import { useOnline, usePreference } from '@/store/hooks';
import type { Finance } from '@/store/rows';
import { timestampToDateTime } from '@/utils/dates';
import { formatMoney } from '@/utils/numbers';
import { FinanceTypeIcon } from './FinanceTypeIcon';

interface Props {
  record: Finance;
  chosen: boolean;
  onOpen: () => void;
  onChoose: () => void;
}

/** Returns "Income" or "Expense" in the user's language. */
export const financeTypeName = (t: Translate, { financeTypeId }: Finance) =>
  selectedName(FINANCE_TYPES_TRANSLATION(t), financeTypeId);

/**
 * Returns whether an income or expense can be deleted. The server deletes records by their server
 * id, which records that were not sent yet don't have.
 */
export const hasServerId = ({ sv_id }: Finance) => sv_id > 0;

/** List row for an income or expense, with a checkbox for selecting it. */
export function FinanceRecordRow({ record, chosen, onOpen, onChoose }: Props) {
  const t = useTranslate();
  const unit = usePreference('CurrencyUnit');
  const selectable = useOnline() && hasServerId(record);
  const title = record.financeDetail ?? '';
  return (
    <View style={styles.row}>
      <View style={styles.record}>
        <Row
          title={title}
          picture={<FinanceTypeIcon type={record.financeTypeId} />}
          onPress={onOpen}
          arrow={false}
        >
          <Chips>
            <Chip text={[financeTypeName(t, record), timestampToDateTime(record.recordDate)]} />
            <Chip text={formatMoney(record.amount, unit)} color={tone.title} />
          </Chips>
        </Row>
      </View>
      <Touchable
        role="checkbox"
        aria-checked={chosen}
        aria-label={`${t('SELECT')} ${title}`}
        disabled={!selectable}
        onPress={onChoose}
        style={[styles.mark, !selectable && styles.off]}
      >
        <SelectionMark chosen={chosen} multiple size={26} />
      </Touchable>
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row' },
  record: { flex: 1 },
  mark: {
    width: size.touch + space.s,
    alignItems: 'center',
    justifyContent: 'center',
    borderBottomWidth: 1,
    borderBottomColor: tone.line,
  },
  off: { opacity: 0.4 },
});
