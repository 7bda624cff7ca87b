import { sqliteTable } from 'drizzle-orm/sqlite-core';
import { flag, json, localPrimaryKey, timestamps } from '../columnTypes';
import type { IdAndName, User, UserPermissionClaim } from './jsonColumnContents';

export const users = sqliteTable('users', {
  id: localPrimaryKey(),
  userPreferences: json<unknown>(),
  claims: json<UserPermissionClaim[]>(),
  user: json<User>(),
  ranch: json<IdAndName>(),
  updated: flag(),
  ...timestamps,
});
