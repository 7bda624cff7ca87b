export type ListKey = string | number;

/** What lists hold: the back end's values, rows of the phone, animals. */
export interface ListItem {
  /** On rows of the phone the local id, in a form's definition the value's own. */
  id?: ListKey | null;
  /** The back end's id; 0 while the value exists only on this phone. */
  sv_id?: ListKey | null;
  name?: string | null;
  visualId?: string | null;
}

/** Under which a choice is kept. */
export const listItemKey = ({ id, sv_id }: ListItem): ListKey => sv_id || (id ?? sv_id ?? '');

/**
 * Whether the value means this item. A number and its text are the same, and a choice made before
 * the back end gave the item its id still counts.
 */
export const isListItem = (item: ListItem, value: unknown) =>
  [listItemKey(item), item.id ?? ''].some((key) => key !== '' && String(key) === String(value));

/** An animal without a name is known by its tag. */
export const listItemText = ({ name, visualId }: ListItem) => name || visualId || '';

/** A list for a row of pills. */
export const toPillOptions = (list: readonly Pick<ListItem, 'name' | 'sv_id'>[]) =>
  list.map(({ sv_id, name }) => ({ id: Number(sv_id), name: name ?? '' }));

/** What is chosen, by its name: `nameIn(breeds, breedId)` */
export const selectedName = (list: readonly ListItem[], value: unknown) =>
  listItemText(list.find((item) => isListItem(item, value)) ?? {});
