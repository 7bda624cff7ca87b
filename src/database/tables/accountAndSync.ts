import { sqliteTable } from 'drizzle-orm/sqlite-core';
import { date, flag, json, localId, num, text, timestamps } from '../columnTypes';
import type {
  ActivityReportRecord,
  CattleReportRecord,
  IdAndName,
  Preference,
  User,
  UserPermissionClaim,
} from './jsonColumnTypes';

export const users = sqliteTable('users', {
  id: localId(),
  userPreferences: json<unknown>(),
  claims: json<UserPermissionClaim[]>(),
  user: json<User>(),
  ranch: json<IdAndName>(),
  updated: flag(),
  ...timestamps,
});

export const userPreferences = sqliteTable('userPreferences', {
  id: localId(),
  userPreferences: json<Preference[]>(),
  /** True if the ranch's preferences have changes that were not sent yet. */
  updated: flag(),
  /**
   * The `fieldKey`s of the preferences with unsent changes. `null` means all preferences if
   * `updated` is true, and none if it is false.
   */
  changedKeys: json.optional<string[]>(),
  ...timestamps,
});

/**
 * Contains one row for each pulled table, with the time up to which its changes were pulled. The
 * row `UISync` contains the time of the last successful sync.
 */
export const metaData = sqliteTable('metaData', {
  id: localId(),
  table_name: text(),
  last_modifed: date(),
  /** The time from `last_modifed` as text, exactly as the server has sent it. */
  lastRecord: text(),
  ...timestamps,
});

/** Analytics events that were tracked offline and are sent later. */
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
