import { useEffect, useRef, useState } from 'react';
import type { Position } from '@/platform/maps';
import { type FoundPlace, getSearchedResult } from '@/services/searchPlacesByName';

/**
 * Searches for towns and roads while the user types. The search starts when the text has
 * `minLength` characters.
 */
export function useAddressSearch(near: Position, minLength: number) {
  const [text, setText] = useState('');
  const [results, setResults] = useState<FoundPlace[]>([]);
  const running = useRef<AbortController>(undefined);
  useEffect(() => () => running.current?.abort(), []);

  const cancelAndSetText = (typed: string) => {
    running.current?.abort();
    setText(typed);
  };

  return {
    text,
    results,
    async search(typed: string) {
      cancelAndSetText(typed);
      if (typed.trim().length < minLength) return setResults([]);
      // Each search cancels the previous one, because the older response could arrive last and
      // replace the newer results.
      const request = new AbortController();
      running.current = request;
      try {
        const places = await getSearchedResult(typed, near, request.signal);
        if (places) setResults(places);
      } catch (error) {
        if (!request.signal.aborted) console.log('screens => places => usePlaceSearch', error);
      }
    },
    choose({ place_name }: FoundPlace) {
      cancelAndSetText(place_name);
      setResults([]);
    },
  };
}
