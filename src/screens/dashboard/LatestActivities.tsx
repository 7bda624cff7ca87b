import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { ActivityIcon } from '@/components/activities/ActivityIcon';
import { useCardWidthForLongestName } from '@/components/activities/cardWidthForLongestName';
import { Button } from '@/components/Button';
import { useCurrentTime } from '@/components/hooks/useCurrentTime';
import { Card } from '@/components/records/Card';
import {
  CardCarouselSection,
  type DashboardSectionProps,
} from '@/components/records/DashboardSection';
import { Text } from '@/components/Text';
import { spacing, themeColors } from '@/components/theme';
import { ACTIVITY_TYPE_ID, findActivityKindById } from '@/constants/activityKinds';
import { activityName } from '@/core/activities/wording/activityTexts';
import { useTranslate } from '@/localization/i18n';
import { useActivityTypes } from '@/store/ranchDataHooks';
import type { LatestActivity } from '@/store/recordTypes';
import { useAppSelector } from '@/store/store';
import { timeDifference } from '@/utils/ageAndTimeAgoTexts';
import { renderLimitedText } from '@/utils/texts';
import { ActivityDetailSheet } from '../activities/history/ActivityDetailSheet';
import { openRoute } from '../navigation';

/** Shows the most recent activities of the ranch, including those recorded on other phones. */
export function LatestActivities(widget: DashboardSectionProps) {
  const t = useTranslate();
  const activities = useAppSelector(({ activity }) => activity.latestActivities);
  const types = useActivityTypes();
  const now = useCurrentTime();
  const width = useCardWidthForLongestName();
  const [opened, setOpened] = useState<LatestActivity>();
  const [open, setOpen] = useState(false);

  const card = (row: LatestActivity) => {
    const kind = findActivityKindById(row.activityTypeId)?.kind ?? 'treatment';
    const countLabel =
      row.activityTypeId === ACTIVITY_TYPE_ID.pastureMaintenance ? 'PASTURE_COUNT' : 'COUNT';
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
          <ActivityIcon kind={kind} round size={32} />
          <Text variant="label" color={themeColors.title} style={styles.count}>
            {`${t(countLabel)}${t('COLON')} ${row.counts}`}
          </Text>
        </View>
        <Text variant="item" numberOfLines={2}>
          {activityName(row, t, types)}
        </Text>
        <Text variant="label">
          {`${when} ${t('AGO_BY')} ${renderLimitedText(row.userName, 10) ?? ''}`}
        </Text>
      </Card>
    );
  };

  return (
    <>
      <CardCarouselSection
        {...widget}
        title={t('LATEST_ACTIVITIES')}
        action={<Button look="quiet" label={t('VIEW_ALL')} onPress={() => openRoute('Timeline')} />}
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
  head: { flexDirection: 'row', alignItems: 'center', gap: spacing.s },
  count: { flex: 1, textAlign: 'right' },
});
