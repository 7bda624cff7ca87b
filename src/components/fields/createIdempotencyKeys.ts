import { newLocalId } from '@/database/localId';

const ignoreCaseAndSpaces = (name: string) => name.trim().toLowerCase();

/**
 * Creates the idempotency keys of a form that adds records on the server. Each typed name has its
 * own key: a retry under the same name doesn't add a second record, and another name doesn't change
 * the first record. Case and surrounding spaces don't make another name.
 */
export function createIdempotencyKeys() {
  const keysByName = new Map<string, string>();
  return {
    /** Call this only when the record is sent to the server, because `wasSent` depends on it. */
    getIdempotencyKey(name: string): string {
      const key = keysByName.get(ignoreCaseAndSpaces(name)) ?? newLocalId();
      keysByName.set(ignoreCaseAndSpaces(name), key);
      return key;
    },
    /**
     * Returns whether the form has already sent a record with this name. If so, a stored record with
     * the same name may come from an attempt whose response was lost.
     */
    wasSent: (name: string) => keysByName.has(ignoreCaseAndSpaces(name)),
    clear: () => keysByName.clear(),
  };
}

export type IdempotencyKeys = ReturnType<typeof createIdempotencyKeys>;
