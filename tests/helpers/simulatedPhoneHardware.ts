import { DatabaseSync } from 'node:sqlite';

/**
 * State of a simulated phone that remains when the app ends, such as files, databases and the
 * connection. The simulated modules in `tests/doubles` read and change it. To restart the app on
 * the same phone, a test passes the same object to `startPhone`.
 */
export interface Hardware {
  /** Base URL of the server's API. */
  apiUrl: string;
  connected: boolean;
  /** Locale that sets the phone's number format. */
  locale: string;
  /**
   * If true, the simulated disk is full: SQLite fails when it copies changes from its log to the
   * database file.
   */
  isDiskFull?: boolean;
  files: Map<string, string>;
  secrets: Map<string, string>;
  databases: Map<string, DatabaseSync>;
  alerts: { title: string; text: string; press(button?: string): void }[];
  /** Token that Google and Apple return at sign-in. `undefined` simulates a cancelled sign-in. */
  signInIdentity?: string;
}

export const newHardware = (): Hardware => ({
  apiUrl: 'http://localhost:1/api',
  connected: true,
  locale: 'en-US',
  files: new Map(),
  secrets: new Map(),
  databases: new Map(),
  alerts: [],
});

let current = newHardware();
let stepsLeft = Number.POSITIVE_INFINITY;
const never = new Promise<never>(() => {});
const killListeners: (() => void)[] = [];
const listeners = new Set<(connected: boolean) => void>();
type Store = 'files' | 'secrets' | 'databases';
const failingStores = new Set<Store>();

export const hardware = {
  get current() {
    return current;
  },
  replace(hardware: Hardware) {
    current = hardware;
  },
  setConnected(connected: boolean) {
    current.connected = connected;
    for (const listener of listeners) listener(connected);
  },
  listeners,
  /**
   * Simulates that the app is killed after it has accessed files, databases or the network `steps`
   * more times.
   */
  killAfter(steps: number) {
    if (stepsLeft >= 0) stepsLeft = steps;
  },
  /**
   * Counts one access to a file, a database or the network. Returns false if the app has been
   * killed.
   */
  step() {
    stepsLeft -= 1;
    if (stepsLeft < 0) for (const listener of killListeners.splice(0)) listener();
    return stepsLeft >= 0;
  },
  get killed() {
    return stepsLeft < 0;
  },
  /** Returns a promise that resolves when the app is killed. */
  whenKilled: () =>
    new Promise<void>((resolve) => (stepsLeft < 0 ? resolve() : killListeners.push(resolve))),
  /**
   * Counts one access to a file, a database or the network. If the app has been killed, returns a
   * promise that never resolves.
   */
  stepOrHang: () => (hardware.step() ? undefined : never),
  /**
   * Makes the next read from `store` fail, as when the app reads the secure store of a locked
   * phone.
   */
  failNextRead(store: Store) {
    failingStores.add(store);
  },
  /**
   * Throws if `failNextRead` was called for `store`. The simulated modules in `tests/doubles` call
   * this function before each read.
   */
  throwIfReadFails(store: Store) {
    if (failingStores.delete(store)) throw new Error(`The ${store} can't be read now`);
  },
  database(name: string) {
    const existing = current.databases.get(name);
    if (existing) return existing;
    const created = new DatabaseSync(':memory:');
    current.databases.set(name, created);
    return created;
  },
};
