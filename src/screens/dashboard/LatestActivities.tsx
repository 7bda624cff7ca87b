import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { ActivityTile } from '@/components/activities/ActivityTile';
import { useActivityCardWidth } from '@/components/activities/cardWidth';
import { Button } from '@/components/Button';
import { useCurrentTime } from '@/components/hooks/useCurrentTime';
import { Card } from '@/components/records/Card';
import { CardsWidget, type WidgetProps } from '@/components/records/Widget';
import { Text } from '@/components/Text';
import { space, tone } from '@/components/theme';
import { ACTIVITY_ID, activityById } from '@/constants/activities';
import { activityName } from '@/core/activities/wording/activityTexts';
import { useTranslate } from '@/localization/i18n';
import type { LatestActivity } from '@/store/rows';
import { useAppSelector } from '@/store/store';
import { timeDifference } from '@/utils/dates';
import { renderLimitedText } from '@/utils/texts';
import { ActivityDetailSheet } from '../activities/history/ActivityDetailSheet';
import { openRoute } from '../navigation';

/** Shows the most recent activities of the ranch, including those recorded on other phones. */
export function LatestActivities(widget: WidgetProps) {
  const t = useTranslate();
  const activities = useAppSelector(({ activity }) => activity.latestActivities);
  const now = useCurrentTime();
  const width = useActivityCardWidth();
  const [opened, setOpened] = useState<LatestActivity>();
  const [open, setOpen] = useState(false);

  const card = (row: LatestActivity) => {
    const kind = activityById(row.activityTypeId)?.kind ?? 'treatment';
    const countLabel =
      row.activityTypeId === ACTIVITY_ID.pastureMaintenance ? 'PASTURE_COUNT' : 'COUNT';
    const when = timeDifference(row.activityCreatedOn, Math.max(row.activityCreatedOn, now));
    return (
      <Card
        onPress={() => {
          setOpened(row);
          setOpen(true);
        }}
        style={styles.card}
      >
        <View style={styles.head}>
          <ActivityTile kind={kind} round size={32} />
          <Text variant="label" color={tone.title} style={styles.count}>
            {`${t(countLabel)}${t('COLON')} ${row.counts}`}
          </Text>
        </View>
        <Text variant="item" numberOfLines={2}>
          {activityName(row, t)}
        </Text>
        <Text variant="label">
          {`${when} ${t('AGO_BY')} ${renderLimitedText(row.userName, 10) ?? ''}`}
        </Text>
      </Card>
    );
  };

  return (
    <>
      <CardsWidget
        {...widget}
        title={t('LATEST_ACTIVITIES')}
        action={
          <Button
            look="quiet"
            label={t('VIEW_ALL')}
            onPress={() => openRoute('Timeline', { bottomNavigation: true })}
          />
        }
        items={activities}
        keyOf={({ id }) => id}
        card={card}
        width={width}
      />
      <ActivityDetailSheet
        activity={opened}
        open={open}
        onClose={() => setOpen(false)}
        threeDecimals
      />
    </>
  );
}

const styles = StyleSheet.create({
  card: { flexGrow: 1, gap: 4 },
  head: { flexDirection: 'row', alignItems: 'center', gap: space.s },
  count: { flex: 1, textAlign: 'right' },
});
