import { useEffect, useState } from 'react';

/**
 * A search that asks the database: the field shows every letter at once, `wanted` follows when nobody
 * has typed for a moment. An emptied field counts at once.
 */
export function useDebouncedSearch(milliseconds = 1000) {
  const [value, onChange] = useState('');
  const [wanted, setWanted] = useState('');
  useEffect(() => {
    const timer = setTimeout(() => setWanted(value), value === '' ? 0 : milliseconds);
    return () => clearTimeout(timer);
  }, [value, milliseconds]);
  return { search: { value, onChange }, wanted };
}
