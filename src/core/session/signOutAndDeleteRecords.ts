import { database } from '@/database/database';
import { startSignOut } from './startAndEndSession';

/**
 * Signs out and deletes all records of the user, including unsent ones. If `clearRecords` fails,
 * the user stays signed in.
 */
export const logout = (clearRecords: () => Promise<unknown> = () => database.clear()) =>
  startSignOut(clearRecords);
