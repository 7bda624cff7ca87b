import { useEffect, useRef, useState } from 'react';
import type { Position } from '@/platform/maps';
import { type FoundPlace, getSearchedResult } from '@/services/placeSearch';

/** Finds places while somebody types; `shortest` is the length from which it asks. */
export function useAddressSearch(near: Position, shortest: number) {
  const [text, setText] = useState('');
  const [found, setFound] = useState<FoundPlace[]>([]);
  const running = useRef<AbortController>(undefined);
  useEffect(() => () => running.current?.abort(), []);

  const stop = (words: string) => {
    running.current?.abort();
    setText(words);
  };

  return {
    text,
    found,
    async search(words: string) {
      stop(words);
      if (words.trim().length < shortest) return setFound([]);
      // Answers come in any order: only that to the latest words counts.
      const request = new AbortController();
      running.current = request;
      try {
        const places = await getSearchedResult(words, near, request.signal);
        if (places) setFound(places);
      } catch (error) {
        if (!request.signal.aborted) console.log('screens => places => usePlaceSearch', error);
      }
    },
    choose({ place_name }: FoundPlace) {
      stop(place_name);
      setFound([]);
    },
  };
}
