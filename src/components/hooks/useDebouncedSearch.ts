import { useEffect, useState } from 'react';

/**
 * The state of a search field whose text is used in a database query. `search` are the field's
 * properties. `wanted` is the text to search for: it changes when the user stops typing for a
 * moment, or at once when the field is cleared.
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
