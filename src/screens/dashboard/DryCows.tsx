import { StyleSheet } from 'react-native';
import { AnimalCardHeader } from '@/components/animals/AnimalCardHeader';
import { Card } from '@/components/records/Card';
import { Chip, ChipList } from '@/components/records/Chip';
import {
  CardCarouselSection,
  type DashboardSectionProps,
  EmptyCard,
} from '@/components/records/DashboardSection';
import { AnimalManager } from '@/core/animals/tableManager';
import { useTranslate } from '@/localization/i18n';
import { useEarTagColors } from '@/store/ranchDataHooks';
import type { DryCow } from '@/store/recordTypes';
import { useAppSelector } from '@/store/store';
import { formatDate } from '@/utils/formatDates';
import { parseServerTime } from '@/utils/parseDates';
import { openRoute } from '../navigation';

async function open({ cattleId }: DryCow) {
  const animal = await AnimalManager.byServerId(cattleId);
  if (animal) openRoute('AnimalDetails', { animalId: animal });
}

/** Lists the dry cows, which give no milk until their next calving. */
export function DryCows(widget: DashboardSectionProps) {
  const t = useTranslate();
  const cows = useAppSelector(({ dashboard }) => dashboard.dryPeriodWidgetData);
  const colors = useEarTagColors();
  const day = (text: string) => formatDate(parseServerTime(text)) || t('NA');

  const card = (cow: DryCow) => {
    const { cattleEarTag: visualId, cattleColorId: colorId } = cow;
    const colorCode = colors.find(({ sv_id }) => sv_id === colorId)?.description;
    const calved = day(cow.lastCalvingDate);
    const dryPeriod = `${day(cow.lactationStartDate)} - ${day(cow.lactationEndDate)}`;
    return (
      <Card onPress={() => void open(cow).catch(console.log)} style={styles.card}>
        <AnimalCardHeader animal={{ visualId, colorId, colorCode }} />
        <ChipList>
          <Chip icon="calendar" label={t('LAST_CALVING')} text={calved} />
          <Chip label={t('DRY_PERIOD')} text={dryPeriod} />
        </ChipList>
      </Card>
    );
  };

  return (
    <CardCarouselSection
      {...widget}
      title={t('DRY_PERIOD')}
      items={cows}
      keyOf={({ cattleId }) => String(cattleId)}
      card={card}
      empty={<EmptyCard illustration="animals" text={t('NO_DRY_PERIOD_ALERTS')} />}
    />
  );
}

const styles = StyleSheet.create({ card: { flexGrow: 1 } });
