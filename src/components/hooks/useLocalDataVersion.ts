import { useIsFocused } from '@react-navigation/native';
import { useState } from 'react';
import { useAppSelector } from '@/store/store';

/**
 * Returns a text that changes whenever local data may have changed: after each sync, and when the
 * user returns to the screen. `useLocalData` and `usePagedList` take this text as a parameter, and
 * read their data again when it changes.
 */
export function useLocalDataVersion(): string {
  const synced = useAppSelector(({ sync }) => sync.lastSyncTime);
  const focused = useIsFocused();
  const [visit, setVisit] = useState({ number: 1, focused });
  if (visit.focused !== focused) setVisit({ number: visit.number + (focused ? 1 : 0), focused });
  return `${synced} ${visit.number}`;
}
