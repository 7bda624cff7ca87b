import { sqliteTable } from 'drizzle-orm/sqlite-core';
import { flag, json, localPrimaryKey, timestamps } from '../columnTypes';
import type { IdAndName, Preference, User, UserPermissionClaim } from './jsonColumnContents';

export const users = sqliteTable('users', {
  id: localPrimaryKey(),
  userPreferences: json<unknown>(),
  claims: json<UserPermissionClaim[]>(),
  user: json<User>(),
  ranch: json<IdAndName>(),
  updated: flag(),
  ...timestamps,
});

export const userPreferences = sqliteTable('userPreferences', {
  id: localPrimaryKey(),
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
