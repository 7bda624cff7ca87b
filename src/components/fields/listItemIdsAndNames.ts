export type ListItemKey = string | number;

/**
 * An item of a selection list: a list value, a database row or an animal. All properties are
 * optional, because each of these kinds of item has only some of the properties.
 */
export interface ListItem {
  /** The id of the item in the local database, or in the form definition that contains it. */
  id?: ListItemKey | null;
  /** The server id, or 0 while the item exists only on this device. */
  sv_id?: ListItemKey | null;
  name?: string | null;
  visualId?: string | null;
  /**
   * Set if the value was deleted from its list. Fields show its name as long as it is selected, but
   * don't offer it any more.
   */
  isDelete?: number | null;
}

/** Returns the id that a form stores for a selected item: the server id, or else the local id. */
export const getItemIdForForm = ({ id, sv_id }: ListItem): ListItemKey =>
  sv_id || (id ?? sv_id ?? '');

/**
 * Returns whether a stored id belongs to this list item. The number 1 and the text "1" are the same
 * id. A local id is still recognized after the item has received a server id.
 */
export const isItemWithId = (item: ListItem, value: unknown) =>
  [getItemIdForForm(item), item.id ?? ''].some(
    (key) => key !== '' && String(key) === String(value),
  );

/** Returns the name of an item, or the visual id of an animal without a name. */
export const listItemText = ({ name, visualId }: ListItem) => name || visualId || '';

/** Converts a selection list to the options of a `PillChoice` field. */
export const toPillOptions = (list: readonly Pick<ListItem, 'name' | 'sv_id'>[]) =>
  list.map(({ sv_id, name }) => ({ id: Number(sv_id), name: name ?? '' }));

/** Returns the name of the selected item: `findSelectedName(breeds, breedId)` */
export const findSelectedName = (list: readonly ListItem[], value: unknown) =>
  listItemText(list.find((item) => isItemWithId(item, value)) ?? {});
