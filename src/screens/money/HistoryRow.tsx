import { StyleSheet, View } from 'react-native';
import { nameIn } from '@/components/fields/listItem';
import { Mark } from '@/components/fields/Mark';
import { Chip, Chips } from '@/components/records/Chip';
import { Row } from '@/components/records/Row';
import { Tap } from '@/components/Tap';
import { size, space, tone } from '@/components/theme';
import { FINANCE_TYPES_TRANSLATION } from '@/constants/options';
import { useTranslate } from '@/localization/i18n';
import type { Translate } from '@/localization/translationKey';
import { useOnline, usePreference } from '@/store/hooks';
import type { Finance } from '@/store/rows';
import { timestampToDateTime } from '@/utils/dates';
import { money } from '@/utils/numbers';
import { KindIcon } from './KindIcon';

interface Props {
  record: Finance;
  chosen: boolean;
  onOpen: () => void;
  onChoose: () => void;
}

/** What kind it is, in the language of who reads it. */
export const typeText = (t: Translate, { financeTypeId }: Finance) =>
  nameIn(FINANCE_TYPES_TRANSLATION(t), financeTypeId);

/** The back end deletes only what it knows, and has to be asked. */
export const isKnown = ({ sv_id }: Finance) => sv_id > 0;

/** An income or expense; its mark chooses it. */
export function HistoryRow({ record, chosen, onOpen, onChoose }: Props) {
  const t = useTranslate();
  const unit = usePreference('CurrencyUnit');
  const free = useOnline() && isKnown(record);
  const title = record.financeDetail ?? '';
  return (
    <View style={styles.row}>
      <View style={styles.record}>
        <Row
          title={title}
          picture={<KindIcon type={record.financeTypeId} />}
          onPress={onOpen}
          arrow={false}
        >
          <Chips>
            <Chip text={[typeText(t, record), timestampToDateTime(record.recordDate)]} />
            <Chip text={money(record.amount, unit)} color={tone.title} />
          </Chips>
        </Row>
      </View>
      <Tap
        role="checkbox"
        aria-checked={chosen}
        aria-label={`${t('SELECT')} ${title}`}
        disabled={!free}
        onPress={onChoose}
        style={[styles.mark, !free && styles.off]}
      >
        <Mark chosen={chosen} multiple size={26} />
      </Tap>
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
