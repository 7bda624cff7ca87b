import { sqliteTable } from 'drizzle-orm/sqlite-core';
import { flag, json, localId, timestamps } from '../columnTypes';
import type { IdAndName, User, UserPermissionClaim } from './jsonColumnContents';

export const users = sqliteTable('users', {
  id: localId(),
  userPreferences: json<unknown>(),
  claims: json<UserPermissionClaim[]>(),
  user: json<User>(),
  ranch: json<IdAndName>(),
  updated: flag(),
  ...timestamps,
});
