/** Secrets by name, kept where other applications and a copied disk cannot read them. */
export interface SecureStore {
  get(name: string): Promise<string | null>;
  set(name: string, secret: string): Promise<void>;
  remove(name: string): Promise<void>;
}

const KEY = ' key';

interface Sealed {
  iv: Uint8Array<ArrayBuffer>;
  data: ArrayBuffer;
}

const done = <T>(request: IDBRequest<T>) =>
  new Promise<T>((resolve, reject) => {
    request.onsuccess = () => resolve(request.result);
    request.onerror = () => reject(request.error);
  });

async function entries(mode: IDBTransactionMode) {
  const opening = indexedDB.open('secure', 1);
  opening.onupgradeneeded = () => opening.result.createObjectStore('entries');
  const database = await done(opening);
  const transaction = database.transaction('entries', mode);
  transaction.oncomplete = () => database.close();
  transaction.onabort = () => database.close();
  return transaction.objectStore('entries');
}

const read = async <T>(name: string) =>
  done((await entries('readonly')).get(name) as IDBRequest<T | undefined>);
const write = async (name: string, value: unknown) =>
  done((await entries('readwrite')).put(value, name));

/** The browser keeps the key itself and never hands out its bytes, so a stolen profile is no use. */
async function encryptionKey(): Promise<CryptoKey> {
  const known = await read<CryptoKey>(KEY);
  if (known) return known;
  const fresh = await crypto.subtle.generateKey({ name: 'AES-GCM', length: 256 }, false, [
    'encrypt',
    'decrypt',
  ]);
  await write(KEY, fresh);
  return fresh;
}

export const secureStore: SecureStore = {
  async get(name) {
    const sealed = await read<Sealed>(name);
    const key = await read<CryptoKey>(KEY);
    if (!sealed || !key) return null;
    const { iv, data } = sealed;
    const opened = await crypto.subtle.decrypt({ name: 'AES-GCM', iv }, key, data);
    return new TextDecoder().decode(opened);
  },
  async set(name, secret) {
    const iv = crypto.getRandomValues(new Uint8Array(12));
    const data = await crypto.subtle.encrypt(
      { name: 'AES-GCM', iv },
      await encryptionKey(),
      new TextEncoder().encode(secret),
    );
    await write(name, { iv, data } satisfies Sealed);
  },
  async remove(name) {
    await done((await entries('readwrite')).delete(name));
  },
};
