/** The keys of a table whose keys are all known. */
export const typedKeys = <Key extends string>(table: Partial<Record<Key, unknown>>) =>
  Object.keys(table) as Key[];
