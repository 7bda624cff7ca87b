import { sqliteTable } from 'drizzle-orm/sqlite-core';
import { flag, json, localPrimaryKey, num, text, timestamps } from '../columnTypes';
import type { ActivityReportRecord, CattleReportRecord } from './jsonColumnContents';

export const activitiesReport = sqliteTable('activitiesReport', {
  id: localPrimaryKey(),
  activitiesReports: json<ActivityReportRecord[]>(),
  updated: flag(),
  ...timestamps,
});

export const cattleReport = sqliteTable('cattleReport', {
  id: localPrimaryKey(),
  cattleReports: json<CattleReportRecord[]>(),
  updated: flag(),
  ...timestamps,
});

export const dashboardMilkProductionWidget = sqliteTable('dashboardMilkProductionWidget', {
  id: localPrimaryKey(),
  /**
   * The period of the milk production chart: 1 last week, 2 this week, 3 last month, 4 this year.
   */
  filterOption: num(),
  title: text(),
  topPerformingCow: text.optional(),
  topPerformingCowMilkYield: num(),
  averageMilk: num(),
  data: json<{ value: number }[]>(),
  sv_id: num(),
  ...timestamps,
});
