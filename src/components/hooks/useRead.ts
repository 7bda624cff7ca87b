import { useEffect, useState } from 'react';
import { failureText } from './failureText';

interface Read<Data> {
  data?: Data;
  error?: string;
}

/**
 * What a screen reads from the phone: `const { data, loading } = useRead(() => animalsOfGroup(id), id, useFresh())`.
 * It is read again when `wanted` or `fresh` changes, and only the newest answer counts. News comes in
 * the place of what is shown; what belongs to something else wanted before is taken away.
 */
export function useRead<Data>(read: () => Promise<Data>, wanted?: unknown, fresh?: unknown) {
  const [held, setHeld] = useState<Read<Data> & { of: unknown }>({ of: wanted });
  const [tries, setTries] = useState(0);

  // biome-ignore lint/correctness/useExhaustiveDependencies: these decide when to read.
  useEffect(() => {
    let newest = true;
    read().then(
      (data) => newest && setHeld({ data, of: wanted }),
      (failure) => {
        console.log('A screen could not read its data', failure);
        if (!newest) return;
        const error = failureText(failure);
        setHeld((now) => ({ ...(Object.is(now.of, wanted) && now), error, of: wanted }));
      },
    );
    return () => {
      newest = false;
    };
  }, [wanted, fresh, tries]);

  const { data, error }: Read<Data> = Object.is(held.of, wanted) ? held : {};
  return {
    data,
    error,
    loading: data === undefined && error === undefined,
    retry: () => setTries((now) => now + 1),
  };
}
