/**
 * Returns the keys of an object. Unlike with `Object.keys`, the compiler knows which keys are
 * possible.
 */
export const typedKeys = <Key extends string>(table: Partial<Record<Key, unknown>>) =>
  Object.keys(table) as Key[];
