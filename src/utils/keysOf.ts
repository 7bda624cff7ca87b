/** A table in which each name stands for itself: `keysOf('EMAIL').EMAIL === 'EMAIL'`. */
export const keysOf = <const Key extends string>(...keys: Key[]) =>
  Object.fromEntries(keys.map((key) => [key, key])) as { readonly [K in Key]: K };
