import { sqliteTable } from 'drizzle-orm/sqlite-core';
import { date, flag, json, localId, num, text, timestamps } from '../columns';
import type {
  ActivityReportRecord,
  CattleReportRecord,
  Claim,
  IdAndName,
  Preference,
  User,
} from './jsonTypes';

export const users = sqliteTable('users', {
  id: localId(),
  userPreferences: json<unknown>(),
  claims: json<Claim[]>(),
  user: json<User>(),
  ranch: json<IdAndName>(),
  updated: flag(),
  ...timestamps,
});

export const userPreferences = sqliteTable('userPreferences', {
  id: localId(),
  userPreferences: json<Preference[]>(),
  updated: flag(),
  /** Which of them were chosen here and wait to be sent; all, where a row that waits names none. */
  changedKeys: json.optional<string[]>(),
  ...timestamps,
});

/** How far each pull got. */
export const metaData = sqliteTable('metaData', {
  id: localId(),
  table_name: text(),
  /** One stamp twice: the instant, and the text as it came. */
  last_modifed: date(),
  lastRecord: text(),
  ...timestamps,
});

/** Events that were tracked while offline. */
export const mixPanel = sqliteTable('mixPanel', {
  id: localId(),
  eventName: text(),
  properties: text(),
  isSync: flag(),
});

export const activitiesReport = sqliteTable('activitiesReport', {
  id: localId(),
  activitiesReports: json<ActivityReportRecord[]>(),
  updated: flag(),
  ...timestamps,
});

export const cattleReport = sqliteTable('cattleReport', {
  id: localId(),
  cattleReports: json<CattleReportRecord[]>(),
  updated: flag(),
  ...timestamps,
});

export const dashboardMilkProductionWidget = sqliteTable('dashboardMilkProductionWidget', {
  id: localId(),
  /** 1 last week, 2 this week, 3 last month, 4 this year. */
  filterOption: num(),
  title: text(),
  topPerformingCow: text.optional(),
  topPerformingCowMilkYield: num(),
  averageMilk: num(),
  data: json<{ value: number }[]>(),
  sv_id: num(),
  ...timestamps,
});
