/**
 * Returns the keys of an object. Unlike with `Object.keys`, the compiler knows which keys are
 * possible.
 */
export const typedKeys = <Key extends string>(table: Partial<Record<Key, unknown>>) =>
  Object.keys(table) as Key[];

/**
 * Groups the items of a list by a key. The groups have the same order as their first items in the
 * list. Replaces `Map.groupBy`, which does not exist on phones.
 */
export function groupBy<Item, Key>(items: Item[], key: (item: Item) => Key): Map<Key, Item[]> {
  const groups = new Map<Key, Item[]>();
  for (const item of items) {
    const groupKey = key(item);
    const group = groups.get(groupKey);
    if (group) group.push(item);
    else groups.set(groupKey, [item]);
  }
  return groups;
}

const isObject = (value: unknown): value is Record<string, unknown> =>
  typeof value === 'object' && value !== null;

/**
 * Returns whether two values have the same content. Forms use this to find out whether the user has
 * changed anything.
 */
export function deepEqualObjects(a: unknown, b: unknown): boolean {
  if (Object.is(a, b)) return true;
  if (!isObject(a) || !isObject(b)) return a === b;
  // Date objects have no properties that could be compared, so their times are compared instead.
  if (a instanceof Date || b instanceof Date) {
    return a instanceof Date && b instanceof Date && a.getTime() === b.getTime();
  }
  const keys = Object.keys(a);
  return (
    keys.length === Object.keys(b).length &&
    keys.every((key) => Object.hasOwn(b, key) && deepEqualObjects(a[key], b[key]))
  );
}
