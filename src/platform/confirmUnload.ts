import { useEffect } from 'react';

/**
 * While a form has unsaved changes, the browser asks the user for confirmation before it reloads or
 * closes the page.
 */
export function useConfirmUnload(unsaved: boolean) {
  useEffect(() => {
    if (!unsaved) return;
    const confirmUnload = (event: BeforeUnloadEvent) => event.preventDefault();
    window.addEventListener('beforeunload', confirmUnload);
    return () => window.removeEventListener('beforeunload', confirmUnload);
  }, [unsaved]);
}
