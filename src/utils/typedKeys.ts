/** Returns the keys of an object with their exact type, unlike `Object.keys`. */
export const typedKeys = <Key extends string>(table: Partial<Record<Key, unknown>>) =>
  Object.keys(table) as Key[];
