import { sqliteTable } from 'drizzle-orm/sqlite-core';
import { flag, json, localPrimaryKey, timestamps } from '../columnTypes';
import type { Preference } from './jsonColumnContents';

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
