import { useState } from 'react';

/** Sets what a sheet opens with, each time and before it is drawn: `useOnOpen(open, () => setDraft(entries))` */
export function useOnOpen(open: boolean, begin: () => void) {
  const [wasOpen, setWasOpen] = useState(false);
  if (open === wasOpen) return;
  setWasOpen(open);
  if (open) begin();
}
