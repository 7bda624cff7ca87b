/**
 * How records join a list of the store, which stays as it is when there are none. The back end's
 * number names a record.
 */

interface Known {
  sv_id?: number | null;
}

export const append = <Item>(list: Item[], added: Item | Item[] = []): Item[] => list.concat(added);

export const prepend = <Item>(list: Item[], added?: Item): Item[] =>
  added ? [added, ...list] : list;

/** The record takes the place of its former self; one that is not in the list stays out. */
export function replaceByServerId<Item extends Known>(list: Item[], changed?: Item): Item[] {
  const at = list.findIndex(({ sv_id }) => sv_id === changed?.sv_id);
  return at < 0 || !changed ? list : [...list.slice(0, at), changed, ...list.slice(at + 1)];
}
