import { useNavigation } from '@react-navigation/native';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { ActivityIcon } from '@/components/activities/ActivityIcon';
import { Banner } from '@/components/Banner';
import { Header } from '@/components/Header';
import { findIconByServerName } from '@/components/icons/findIconByServerName';
import { Icon } from '@/components/icons/Icon';
import { Card } from '@/components/records/Card';
import { IconBackground } from '@/components/records/IconBackground';
import { Screen } from '@/components/Screen';
import { Text } from '@/components/Text';
import { spacing, themeColors } from '@/components/theme';
import { useHasLargeText } from '@/components/userTextSize';
import { type ActivityKind, findActivityKindById } from '@/constants/activityKinds';
import { useTranslate } from '@/localization/i18n';
import { toTranslationKey } from '@/localization/translationKey';
import { useActivityTypes } from '@/store/ranchDataHooks';
import { useAppSelector } from '@/store/store';
import { openRoute } from '../navigation';

/** Lists the reports that users can download, about animals and about activities. */
export function ReportsScreen() {
  const t = useTranslate();
  const large = useHasLargeText();
  const navigation = useNavigation();
  const [tab, setTab] = useState(0);
  const cattle = useAppSelector(({ reports }) => reports.cattleReports?.cattleReports) ?? [];
  const activities =
    useAppSelector(({ reports }) => reports.activitiesReports?.activitiesReports) ?? [];
  const types = useActivityTypes();

  const cards =
    tab === 0
      ? cattle.map(({ svgIcon, ...report }) => ({
          ...report,
          icon: findIconByServerName(svgIcon) ?? ('cow' as const),
          kind: undefined as ActivityKind | undefined,
          routeParams: { reportType: 'cattle', reportTypeId: 2, reportConfigId: report.id },
        }))
      : types.flatMap(({ sv_id }) => {
          const report = activities.find(({ activityTypeId }) => activityTypeId === sv_id);
          if (!report) return [];
          const { activityTypeId } = report;
          return {
            ...report,
            icon: 'reports' as const,
            kind: findActivityKindById(activityTypeId)?.kind,
            routeParams: {
              reportType: 'activities',
              reportTypeId: 1,
              reportConfigId: activityTypeId,
            },
          };
        });

  return (
    <Screen
      header={<Header title={t('REPORTS')} onBack={navigation.goBack} bottomLine={false} />}
      tabs={{
        tabs: [
          { key: 'cattle', name: t('CATTLE_REPORTS') },
          { key: 'activities', name: t('ACTIVITY_REPORTS') },
        ],
        index: tab,
        onPress: setTab,
      }}
    >
      <Banner icon="info" text={t('REPORTS_ONLY_AVAILABLE_ON_WEB_APP')} />
      <View style={styles.grid}>
        {cards.map(({ id, name, url, icon, kind, routeParams }) => {
          const title = t(toTranslationKey(name));
          return (
            <Card
              key={`${tab} ${id}`}
              style={[styles.card, large && styles.whole]}
              onPress={() =>
                openRoute('ReportsInventory', {
                  reportName: title,
                  reportId: id,
                  reportUrl: url,
                  ...routeParams,
                })
              }
            >
              {kind ? (
                <ActivityIcon kind={kind} round />
              ) : (
                <IconBackground round>
                  <Icon name={icon} color={themeColors.link} />
                </IconBackground>
              )}
              <Text variant="item" style={styles.title}>
                {title}
              </Text>
            </Card>
          );
        })}
      </View>
    </Screen>
  );
}

const styles = StyleSheet.create({
  grid: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    justifyContent: 'space-between',
    rowGap: spacing.m,
  },
  card: { width: '47.5%', minHeight: 110, alignItems: 'center' },
  whole: { width: '100%' },
  title: { textAlign: 'center' },
});
