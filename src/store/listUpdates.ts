/**
 * Functions that add or replace records in a list of the store. Without a record, the list stays as
 * it is.
 */

interface WithServerId {
  sv_id?: number | null;
}

export const append = <Item>(list: Item[], added: Item | Item[] = []): Item[] => list.concat(added);

export const prepend = <Item>(list: Item[], added?: Item): Item[] =>
  added ? [added, ...list] : list;

/** Replaces the record that has the same server id. If there is none, the list stays as it is. */
export function replaceByServerId<Item extends WithServerId>(list: Item[], changed?: Item): Item[] {
  const at = list.findIndex(({ sv_id }) => sv_id === changed?.sv_id);
  return at < 0 || !changed ? list : [...list.slice(0, at), changed, ...list.slice(at + 1)];
}
