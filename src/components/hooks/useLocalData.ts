import { useIsFocused } from '@react-navigation/native';
import { useEffect, useState } from 'react';
import { repeatInForeground } from '@/platform/returnToApp';
import { useIsFirstSync } from '@/store/ranchDataHooks';
import { useAppSelector } from '@/store/store';
import { toErrorMessage } from './toErrorMessage';

interface Read<Data> {
  data?: Data;
  error?: string;
}

/**
 * Reads local data for a screen: `const { data, loading } = useLocalData(() => animalsOfGroup(id),
 * id, useLocalDataVersion())`. Reads again when `key` or `version` changes. The old data stays
 * visible while a new version is read, but is removed at once if `key` has changed, because it
 * belongs to another record.
 */
export function useLocalData<Data>(read: () => Promise<Data>, key?: unknown, version?: unknown) {
  const [result, setResult] = useState<Read<Data> & { readKey: unknown }>({ readKey: key });
  const [retries, setRetries] = useState(0);

  // biome-ignore lint/correctness/useExhaustiveDependencies: `read` is a new function in every render.
  useEffect(() => {
    let isCurrent = true;
    read().then(
      (data) => isCurrent && setResult({ data, readKey: key }),
      (failure) => {
        console.log('A screen could not read its data', failure);
        if (!isCurrent) return;
        const error = toErrorMessage(failure);
        setResult((current) => ({
          ...(Object.is(current.readKey, key) && current),
          error,
          readKey: key,
        }));
      },
    );
    return () => {
      isCurrent = false;
    };
  }, [key, version, retries]);

  const { data, error }: Read<Data> = Object.is(result.readKey, key) ? result : {};
  return {
    data,
    error,
    loading: data === undefined && error === undefined,
    retry: () => setRetries((current) => current + 1),
  };
}

/** Time in milliseconds after which screens read their data again during the first sync. */
const FIRST_SYNC_READ_INTERVAL_MS = 60_000;

/**
 * Returns a text that changes whenever local data may have changed: after each sync, and when the
 * user returns to the screen. Also changes every minute during the first sync, which can take
 * several minutes. `useLocalData` and `usePagedList` take this text as a parameter, and read their
 * data again when it changes.
 */
export function useLocalDataVersion(): string {
  const endedSyncs = useAppSelector(({ sync }) => sync.endedSyncs);
  const isFirstSync = useIsFirstSync();
  const [minutes, setMinutes] = useState(0);
  useEffect(() => {
    if (!isFirstSync) return;
    return repeatInForeground(() => setMinutes((count) => count + 1), FIRST_SYNC_READ_INTERVAL_MS);
  }, [isFirstSync]);
  const focused = useIsFocused();
  const [visit, setVisit] = useState({ number: 1, focused });
  if (visit.focused !== focused) setVisit({ number: visit.number + (focused ? 1 : 0), focused });
  return `${endedSyncs} ${visit.number} ${minutes}`;
}
