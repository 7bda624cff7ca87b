import { StyleSheet, View } from 'react-native';
import { findSelectedName } from '@/components/fields/listItemIdsAndNames';
import { SelectionMark } from '@/components/fields/SelectionMark';
import { Chip, ChipList } from '@/components/records/Chip';
import { RecordListRow } from '@/components/records/RecordListRow';
import { Touchable } from '@/components/Touchable';
import { size, spacing, themeColors } from '@/components/theme';
import { FINANCE_TYPES_TRANSLATION } from '@/constants/finance';
import { useTranslate } from '@/localization/i18n';
import type { Translate } from '@/localization/translationKey';
import { useOnline, usePreference } from '@/store/ranchDataHooks';
import type { Finance } from '@/store/recordTypes';
import { timestampToDateTime } from '@/utils/formatDates';
import { formatMoney } from '@/utils/numbers';
import { FinanceTypeIcon } from './FinanceTypeIcon';

interface Props {
  record: Finance;
  chosen: boolean;
  onOpen: () => void;
  onChoose: () => void;
}

/** Returns "Income" or "Expense" in the user's language. */
export const translateFinanceType = (t: Translate, { financeTypeId }: Finance) =>
  findSelectedName(FINANCE_TYPES_TRANSLATION(t), financeTypeId);

/**
 * Returns whether an income or expense can be deleted. The server deletes records by their server
 * id, which records that were not sent yet don't have.
 */
export const canDeleteFinanceRecord = ({ sv_id }: Finance) => sv_id > 0;

/** List row for an income or expense, with a checkbox for selecting it. */
export function FinanceRecordRow({ record, chosen, onOpen, onChoose }: Props) {
  const t = useTranslate();
  const unit = usePreference('CurrencyUnit');
  const selectable = useOnline() && canDeleteFinanceRecord(record);
  const title = record.financeDetail ?? '';
  return (
    <View style={styles.row}>
      <View style={styles.record}>
        <RecordListRow
          title={title}
          picture={<FinanceTypeIcon type={record.financeTypeId} />}
          onPress={onOpen}
          arrow={false}
        >
          <ChipList>
            <Chip
              text={[translateFinanceType(t, record), timestampToDateTime(record.recordDate)]}
            />
            <Chip text={formatMoney(record.amount, unit)} color={themeColors.title} />
          </ChipList>
        </RecordListRow>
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
    width: size.touch + spacing.s,
    alignItems: 'center',
    justifyContent: 'center',
    borderBottomWidth: 1,
    borderBottomColor: themeColors.line,
  },
  off: { opacity: 0.4 },
});
