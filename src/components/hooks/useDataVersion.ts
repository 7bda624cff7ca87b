import { useIsFocused } from '@react-navigation/native';
import { useState } from 'react';
import { useAppSelector } from '@/store/store';

/**
 * Changes when what a screen has read from the phone may have changed: after each sync, and when
 * somebody comes back to the screen. Effects and `usePages` take it to read again.
 */
export function useDataVersion(): string {
  const synced = useAppSelector(({ sync }) => sync.lastSyncTime);
  const focused = useIsFocused();
  const [visit, setVisit] = useState({ number: 1, focused });
  if (visit.focused !== focused) setVisit({ number: visit.number + (focused ? 1 : 0), focused });
  return `${synced} ${visit.number}`;
}
