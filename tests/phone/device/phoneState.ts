import { appendFileSync, mkdirSync } from 'node:fs';
import { join } from 'node:path';
import process from 'node:process';
import type { Settings } from '../../../app.config';

/** Screen and text size of a phone. Lengths are in points. */
export interface PhoneScreen {
  width: number;
  height: number;
  /** Space that the status bar, the navigation bar and the camera need at the edges. */
  insets: { top: number; right: number; bottom: number; left: number };
  /** Text size that the user has chosen in the phone's settings. 1 is the normal size. */
  textScale: number;
  keyboardHeight: number;
}

/** State of a simulated phone when the app starts. */
export interface PhoneSetup {
  os: 'android' | 'ios';
  /**
   * Folder for the phone's files and databases. To restart the app with its data, pass the same
   * folder again.
   */
  folder: string;
  apiUrl: string;
  timeZone: string;
  screen: PhoneScreen;
  online: boolean;
  /**
   * If false, reading the secure store fails, as on a locked phone. `'earlier'` is an iPhone that is
   * locked, but was unlocked since it was switched on. It can read the secrets that allow this.
   */
  unlocked: boolean | 'earlier';
  /** URL with which the app is opened. */
  link?: string;
  /** Data of the push notification with which the user opens the app. */
  tappedPush?: object;
  /** Build settings that replace those of a development build. */
  settings?: Partial<Settings>;
}

export const phoneSetup: PhoneSetup = JSON.parse(process.env.PHONE ?? '{}');
export const isIos = phoneSetup.os === 'ios';

/** State that tests can change while the app is running. */
interface State {
  online: boolean;
  unlocked: PhoneSetup['unlocked'];
  /** Longitude and latitude that the phone finds after a short search. */
  position?: [number, number];
  /** Whether the user allows access to the location. */
  isLocationAllowed: boolean;
  /** Whether the user allows access to the camera. */
  isCameraAllowed: boolean;
  /** True if the phone can't open the photos in its library. */
  isPhotoDamaged?: boolean;
  /** True if the phone has no free space. Files, settings, secrets and records can't be stored. */
  isFull?: boolean;
  /** The phone's id for push notifications. A new installation gets it some seconds after its start. */
  pushId?: string;
  /** True while the user uses another app. */
  isInBackground?: boolean;
  /** Pattern for SQL statements. The app is killed right after it has run a matching statement. */
  killAtStatement?: RegExp;
}

export const state: State = {
  online: phoneSetup.online,
  unlocked: phoneSetup.unlocked,
  isLocationAllowed: true,
  isCameraAllowed: true,
};

export const makeFolder = (...parts: string[]) => {
  const path = join(phoneSetup.folder, ...parts);
  mkdirSync(path, { recursive: true });
  return path;
};

const LOG = join(makeFolder(), 'log.txt');

export const writeToPhoneLog = (text: string) => appendFileSync(LOG, `${text}\n`);

/** Reports an error that a user would notice. The test then fails. */
export function reportFault(text: string) {
  writeToPhoneLog(`!! ${text}`);
  process.send?.({ fault: text });
}

const reportedFaults = new Set<string>();

/** Calls `reportFault` only the first time for each text, for checks that run at every render. */
export function reportFaultOnce(text: string) {
  if (!reportedFaults.has(text)) reportFault(text);
  reportedFaults.add(text);
}
