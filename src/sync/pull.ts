import { getBatches } from '@/core/activities/batches';
import { pullActivities } from '@/core/activities/pull';
import { pullAnimals } from '@/core/animals/pull';
import { getUpdateUser } from '@/core/session/session';
import { watermarks } from '@/database/watermarks';
import { api } from '@/services/api';
import { sessionGuard } from '@/services/session/epoch';
import { store } from '@/store/store';
import { convertDates } from '@/utils/dates';

type Fetch = () => Promise<unknown>;

/** What brings each table up to date, by the name that the back end's sync check gives it. */
const fetches: Record<string, Fetch> = {
  animal: pullAnimals,
  batches: getBatches,
  activity: pullActivities,
};

/** A failed fetch is told in the log and asked again at the next sync; the others go on. */
async function run(name: string): Promise<void> {
  try {
    await fetches[name]?.();
  } catch (error) {
    console.warn(`${name} could not be brought up to date`, error);
  }
}

/** Names the tables to fetch: those that have changed, and those that have never come whole. */
async function due(): Promise<string[]> {
  const marks = convertDates(await watermarks.all());
  const known = new Set(marks.map(({ tableName }) => tableName));
  const missing = Object.keys(fetches).filter((name) => !known.has(name));
  if (marks.length === 0) return missing;
  const { result } = await api.OFFLINE_SYNC_CHECK({ offlineSyncUpdates: marks });
  const changed = new Set((result ?? []).map((name) => name.toLowerCase()));
  return Object.keys(fetches).filter(
    (name) => missing.includes(name) || changed.has(name.toLowerCase()),
  );
}

/** Brings the phone up to date with the back end. */
export async function pullSyncData(): Promise<void> {
  const stillSignedIn = sessionGuard();
  await store.dispatch(getUpdateUser()).catch(() => {});
  const names = await due();
  stillSignedIn();
  // In this order, since activities name animals.
  for (const name of names) await run(name);
}
