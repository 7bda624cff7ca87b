import { useEffect, useRef } from 'react';
import type { FlatList } from 'react-native';

/**
 * Scrolls a list to its top when `content` changes, such as the text of a search. Otherwise, the
 * list would stay where the user has scrolled to, and the first results would be out of sight.
 * `<FlatList ref={useScrollToTop(searchText)} … />`
 */
export function useScrollToTop<Item>(content: unknown) {
  const list = useRef<FlatList<Item>>(null);
  const shown = useRef(content);
  useEffect(() => {
    if (shown.current === content) return;
    shown.current = content;
    list.current?.scrollToOffset({ offset: 0, animated: false });
  }, [content]);
  return list;
}
