/**
 * Functions that return a list of records with one record added or replaced. If the record is
 * undefined, they return the list unchanged.
 */

interface WithServerId {
  sv_id?: number | null;
}

export const appendRecords = <Item>(list: Item[], added: Item | Item[] = []): Item[] =>
  list.concat(added);

/** Adds a record at the top of the list. A sync may already have added the same record. */
export const prependRecord = <Item extends WithServerId>(list: Item[], added?: Item): Item[] =>
  added ? [added, ...list.filter(({ sv_id }) => sv_id !== added.sv_id)] : list;

/**
 * Replaces the record that has the same server id as the new one. If the list contains no such
 * record, it stays unchanged.
 */
export function replaceRecordByServerId<Item extends WithServerId>(
  list: Item[],
  changed?: Item,
): Item[] {
  const at = list.findIndex(({ sv_id }) => sv_id === changed?.sv_id);
  return at < 0 || !changed ? list : [...list.slice(0, at), changed, ...list.slice(at + 1)];
}
