import { useState } from 'react';

/**
 * Calls a function each time a sheet opens, before it is rendered, to set its state:
 * `useOnSheetOpen(open, () => setDraft(entries))`
 */
export function useOnSheetOpen(open: boolean, onOpen: () => void) {
  const [wasOpen, setWasOpen] = useState(false);
  if (open === wasOpen) return;
  setWasOpen(open);
  if (open) onOpen();
}
