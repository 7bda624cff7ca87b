import { DatabaseSync } from 'node:sqlite';

/**
 * What a phone keeps while its application is closed, and what happens to it. The doubles of
 * `platform/` read and write here; a test that closes and restarts the application hands the same
 * hardware to the next one.
 */
export interface Hardware {
  /** The back end that this phone was built for. */
  apiUrl: string;
  connected: boolean;
  /** How it is set to write numbers. */
  locale: string;
  /** No room is left on its disk. */
  isDiskFull?: boolean;
  files: Map<string, string>;
  secrets: Map<string, string>;
  databases: Map<string, DatabaseSync>;
  alerts: { title: string; text: string; press(button?: string): void }[];
  /** What Google and Apple answer for the phone's holder; nothing when the holder cancels. */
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
const toldDead: (() => void)[] = [];
const listeners = new Set<(connected: boolean) => void>();
type Store = 'files' | 'secrets' | 'databases';
const locked = new Set<Store>();

export const hardware = {
  get current() {
    return current;
  },
  replace(other: Hardware) {
    current = other;
  },
  setConnected(connected: boolean) {
    current.connected = connected;
    for (const listener of listeners) listener(connected);
  },
  listeners,
  /** Kills the application after so many more steps; to go on, another is started on its hardware. */
  killAfter(steps: number) {
    if (stepsLeft >= 0) stepsLeft = steps;
  },
  /** Every touch of what the phone keeps is a step, and every request. */
  step() {
    stepsLeft -= 1;
    if (stepsLeft < 0) for (const tell of toldDead.splice(0)) tell();
    return stepsLeft >= 0;
  },
  get killed() {
    return stepsLeft < 0;
  },
  /** Ends when the application is killed. */
  whenKilled: () =>
    new Promise<void>((resolve) => (stepsLeft < 0 ? resolve() : toldDead.push(resolve))),
  /** Whatever a killed application was doing never comes to its end. */
  stepOrHang: () => (hardware.step() ? undefined : never),
  /** The next reading there fails: a phone's secure store, for one, refuses while the phone is locked. */
  failNextRead(store: Store) {
    locked.add(store);
  },
  /** Every reading asks first. */
  throwIfReadFails(store: Store) {
    if (locked.delete(store)) throw new Error(`The ${store} can't be read now`);
  },
  database(name: string) {
    const known = current.databases.get(name);
    if (known) return known;
    const fresh = new DatabaseSync(':memory:');
    current.databases.set(name, fresh);
    return fresh;
  },
};
