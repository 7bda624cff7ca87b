/**
 * Stores secrets, such as sign-in tokens, on the device. They are encrypted, so that other apps
 * can't read them.
 */
export interface SecureStore {
  get(name: string): Promise<string | null>;
  set(name: string, secret: string): Promise<void>;
  remove(name: string): Promise<void>;
}

const KEY_ENTRY = ' key';

interface EncryptedSecret {
  iv: Uint8Array<ArrayBuffer>;
  data: ArrayBuffer;
}

const toPromise = <T>(request: IDBRequest<T>) =>
  new Promise<T>((resolve, reject) => {
    request.onsuccess = () => resolve(request.result);
    request.onerror = () => reject(request.error);
  });

async function openEntries(mode: IDBTransactionMode) {
  const opening = indexedDB.open('secure', 1);
  opening.onupgradeneeded = () => opening.result.createObjectStore('entries');
  const database = await toPromise(opening);
  const transaction = database.transaction('entries', mode);
  transaction.oncomplete = () => database.close();
  transaction.onabort = () => database.close();
  return transaction.objectStore('entries');
}

const read = async <T>(name: string) =>
  toPromise((await openEntries('readonly')).get(name) as IDBRequest<T | undefined>);
const write = async (name: string, value: unknown) =>
  toPromise((await openEntries('readwrite')).put(value, name));

/**
 * Returns the key with which the app encrypts secrets in this browser. Creates the key at the first
 * call. The app can use the key but can't read it, so the key can't be stolen.
 */
async function encryptionKey(): Promise<CryptoKey> {
  const storedKey = await read<CryptoKey>(KEY_ENTRY);
  if (storedKey) return storedKey;
  const newKey = await crypto.subtle.generateKey({ name: 'AES-GCM', length: 256 }, false, [
    'encrypt',
    'decrypt',
  ]);
  await write(KEY_ENTRY, newKey);
  return newKey;
}

export const secureStore: SecureStore = {
  async get(name) {
    const encrypted = await read<EncryptedSecret>(name);
    const key = await read<CryptoKey>(KEY_ENTRY);
    if (!encrypted || !key) return null;
    const { iv, data } = encrypted;
    const decrypted = await crypto.subtle.decrypt({ name: 'AES-GCM', iv }, key, data);
    return new TextDecoder().decode(decrypted);
  },
  async set(name, secret) {
    const iv = crypto.getRandomValues(new Uint8Array(12));
    const data = await crypto.subtle.encrypt(
      { name: 'AES-GCM', iv },
      await encryptionKey(),
      new TextEncoder().encode(secret),
    );
    await write(name, { iv, data } satisfies EncryptedSecret);
  },
  async remove(name) {
    await toPromise((await openEntries('readwrite')).delete(name));
  },
};
