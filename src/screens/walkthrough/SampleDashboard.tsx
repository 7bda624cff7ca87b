import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { ActivityIcon } from '@/components/activities/ActivityIcon';
import { useCardWidthForLongestName } from '@/components/activities/cardWidthForLongestName';
import { Button } from '@/components/Button';
import { titleCase } from '@/components/capitalization';
import { BarChart } from '@/components/charts/BarChart';
import { PillChoice } from '@/components/fields/PillChoice';
import { Header } from '@/components/Header';
import { Icon } from '@/components/icons/Icon';
import type { IconName } from '@/components/icons/icons';
import { Card } from '@/components/records/Card';
import { Chip } from '@/components/records/Chip';
import { CardCarouselSection, DashboardSection } from '@/components/records/DashboardSection';
import { Screen } from '@/components/Screen';
import { Text } from '@/components/Text';
import { spacing, themeColors } from '@/components/theme';
import { type ActivityKind, activityKinds } from '@/constants/activityKinds';
import { useTranslate } from '@/localization/i18n';
import type { TranslationKey } from '@/localization/translationKey';
import { formatDate } from '@/utils/formatDates';
import { doNothing, SampleTabBar } from './sampleComponents';

const latest: { kind: ActivityKind; count: number; date: Date }[] = [
  { kind: 'pastureMovement', count: 45, date: new Date(2022, 4, 11) },
  { kind: 'pregnancyCheck', count: 10, date: new Date(2022, 3, 9) },
  { kind: 'weightMeasurement', count: 23, date: new Date(2022, 3, 1) },
];

const tiles: [number, TranslationKey, IconName][] = [
  [31, 'PASTURE', 'fence'],
  [16, 'GROUP', 'group'],
  [109, 'USER', 'workers'],
];

/** Dashboard with sample data for the guided tour of new users. */
export function SampleDashboard() {
  const t = useTranslate();
  const all = <Button look="quiet" label={t('VIEW_ALL')} onPress={doNothing} />;
  return (
    <Screen
      tinted
      header={<Header onMenu={doNothing} />}
      footer={<SampleTabBar focused="CATTLE" highlighted />}
    >
      <View>
        <Text variant="display">{t('FRESH_GROUP')}</Text>
        <View style={styles.line}>
          <Text variant="caption">{`${t('LAST_SYNC')} ${t('SAMPLE_SYNC')}`}</Text>
          <Icon name="synced" size={18} color={themeColors.link} />
        </View>
      </View>
      <Card style={styles.banner}>
        <Text variant="item">{t('EXPENSE_MANAGEMENT')}</Text>
        <Chip text={t('COMING_SOON')} />
      </Card>
      <CardCarouselSection
        title={t('LATEST_ACTIVITIES')}
        action={all}
        items={latest}
        keyOf={({ kind }) => kind}
        card={({ kind, count, date }) => (
          <Card style={styles.card}>
            <ActivityIcon kind={kind} round size={32} />
            <Text variant="item" numberOfLines={2}>
              {t(activityKinds[kind].titleKey)}
            </Text>
            <Text variant="label">{`${t('COUNT')}${t('COLON')} ${count}`}</Text>
            <Text variant="label">{formatDate(date)}</Text>
          </Card>
        )}
        width={useCardWidthForLongestName()}
      />
      <DashboardSection title={t('CATTLE')} action={all}>
        <HerdCard />
      </DashboardSection>
      <View style={styles.line}>
        {tiles.map(([count, name, icon]) => (
          <Card key={name} style={styles.rest}>
            <Icon name={icon} color={themeColors.link} />
            <Text variant="title">{count}</Text>
            <Text variant="caption">{t(name)}</Text>
          </Card>
        ))}
      </View>
    </Screen>
  );
}

const views = {
  STATUS: { ACTIVE: 96, DEAD: 4, SOLD: 23, REFERENCE: 12 },
  TYPE: { BULL: 6, COW: 78, CALF: 39 },
} as const;

const periods = ['CUSTOM', 'DAY', 'WEEK', 'MONTH', 'YEAR'] as const;

/** Chart with sample data for the guided tour: the animals by type or by status. */
function HerdCard() {
  const t = useTranslate();
  const [view, setView] = useState<keyof typeof views>('TYPE');
  const title = titleCase(`${t('CATTLE_BY')} ${t(view)}`);
  return (
    <Card>
      <View style={styles.line}>
        <Icon name="cow" color={themeColors.link} />
        <Text variant="item">{title}</Text>
      </View>
      <PillChoice
        required
        options={[
          { id: 'STATUS', name: t('STATUS') },
          { id: 'TYPE', name: t('TYPE') },
        ]}
        value={view}
        onChange={(chosen) => chosen && setView(chosen)}
      />
      <View style={styles.periods}>
        {periods.map((period) => (
          <Text
            key={period}
            variant={period === 'MONTH' ? 'strong' : 'caption'}
            color={period === 'MONTH' ? themeColors.link : undefined}
          >
            {t(period)}
          </Text>
        ))}
      </View>
      <BarChart
        label={title}
        height={160}
        bars={Object.entries(views[view]).map(([name, value]) => ({
          label: t(name as TranslationKey),
          value,
        }))}
      />
    </Card>
  );
}

const styles = StyleSheet.create({
  line: { flexDirection: 'row', alignItems: 'center', gap: spacing.s },
  banner: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'space-between' },
  rest: { flex: 1 },
  card: { flexGrow: 1, gap: spacing.xs },
  periods: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    justifyContent: 'space-between',
    gap: spacing.s,
  },
});
