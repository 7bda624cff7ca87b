import { appendFileSync, mkdirSync } from 'node:fs';
import { join } from 'node:path';
import process from 'node:process';
import type { Settings } from '../../../app.config';

/** How a phone is when the application starts on it. */
export interface PhoneSetup {
  os: 'android' | 'ios';
  /** What the phone remembers lies here, and is there again at the next start. */
  folder: string;
  apiUrl: string;
  timeZone: string;
  online: boolean;
  /** Somebody has unlocked it: before, an iPhone gives no secrets away. */
  unlocked: boolean;
  /** The link that has opened the application. */
  link?: string;
  /** Settings of the build, where they differ from a developer's. */
  settings?: Partial<Settings>;
}

export const setup: PhoneSetup = JSON.parse(process.env.PHONE ?? '{}');
export const isIos = setup.os === 'ios';

/** What changes while the application runs. */
interface State {
  online: boolean;
  unlocked: boolean;
  /** Longitude and latitude, once the phone has found out. */
  position?: [number, number];
  /** What the user answers when the application asks for the position. */
  isLocationAllowed: boolean;
  /** The application is ended as soon as it has run such a statement. */
  killAtStatement?: RegExp;
}

export const state: State = {
  online: setup.online,
  unlocked: setup.unlocked,
  isLocationAllowed: true,
};

export const makeFolder = (...parts: string[]) => {
  const path = join(setup.folder, ...parts);
  mkdirSync(path, { recursive: true });
  return path;
};

const LOG = join(makeFolder(), 'log.txt');

export const log = (text: string) => appendFileSync(LOG, `${text}\n`);

/** Something that a phone's user would suffer from: it fails the test, whatever else holds. */
export function reportFault(text: string) {
  log(`!! ${text}`);
  process.send?.({ fault: text });
}

const told = new Set<string>();

/** The same, for what is noticed at every drawing. */
export function reportFaultOnce(text: string) {
  if (!told.has(text)) reportFault(text);
  told.add(text);
}
