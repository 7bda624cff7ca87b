import { spawn } from 'node:child_process';
import { mkdtempSync, readFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { DEMO_OWNER_LOGIN } from '../../backend/apiClientForTests';
import type { SqlValue } from '../../src/platform/sqlValueType';
import type { RunningApp } from '../helpers/waitUntilAndWaitForSync';
import type { PhoneScreen, PhoneSetup } from './device/phoneState';
import type { Command, Reply } from './device/runApp';
import type { UserActions } from './device/userActions';

export const usualScreen = {
  android: {
    width: 412,
    height: 892,
    insets: { top: 36, right: 0, bottom: 24, left: 0 },
    textScale: 1,
    keyboardHeight: 300,
  },
  ios: {
    width: 390,
    height: 844,
    insets: { top: 47, right: 0, bottom: 34, left: 0 },
    textScale: 1,
    keyboardHeight: 336,
  },
} satisfies Record<string, PhoneScreen>;

interface PhoneProcess extends RunningApp {
  readonly setup: PhoneSetup;
  /** Errors that a user would have noticed. A test fails if there are any. */
  readonly faults: string[];
  /** Runs a query in the app's database and returns the rows. */
  sql(text: string, ...values: SqlValue[]): Promise<Record<string, SqlValue>[]>;
  /** Returns the log file with messages of the app and of the simulated phone. */
  log(): string;
  /** Resolves when the app's process has exited. */
  readonly ended: Promise<void>;
  end(): Promise<void>;
}

export type Phone = Omit<UserActions, 'evaluate'> & PhoneProcess;

/** Settings of a phone. The usual values replace those that are missing. */
export interface PhoneOptions extends Partial<Omit<PhoneSetup, 'screen'>> {
  os: PhoneSetup['os'];
  screen?: Partial<PhoneScreen>;
}

/**
 * Runs the built Android or iOS bundle in a new process. To restart the app on the same phone, pass
 * its `setup`.
 */
export function startPhone(options: PhoneOptions & Pick<PhoneSetup, 'apiUrl'>): Phone {
  const setup: PhoneSetup = {
    folder: mkdtempSync(join(tmpdir(), `${options.os}-`)),
    timeZone: 'America/Denver',
    online: true,
    unlocked: true,
    ...options,
    screen: { ...usualScreen[options.os], ...options.screen },
  };
  const childProcess = spawn(
    process.execPath,
    ['--import', 'tsx', join(__dirname, 'device/runApp.ts')],
    {
      env: { ...process.env, TZ: setup.timeZone, PHONE: JSON.stringify(setup) },
      stdio: ['ignore', 'inherit', 'inherit', 'ipc'],
      serialization: 'advanced',
    },
  );

  const pendingCommands = new Map<
    number,
    { resolve(result: never): void; reject(error: Error): void }
  >();
  const faults: string[] = [];
  childProcess.on('message', (message: Reply | { fault: string }) => {
    if ('fault' in message) return void faults.push(message.fault);
    const pending = pendingCommands.get(message.id);
    pendingCommands.delete(message.id);
    if ('failure' in message) pending?.reject(new Error(message.failure));
    else pending?.resolve(message.result as never);
  });
  const ended = new Promise<void>((resolve) => childProcess.once('exit', () => resolve()));
  void ended.then(() => {
    for (const { reject } of pendingCommands.values()) reject(new Error('The app has ended'));
  });

  let lastCommandId = 0;
  const sendCommand = (action: keyof UserActions, ...parameters: unknown[]) =>
    new Promise<never>((resolve, reject) => {
      lastCommandId += 1;
      pendingCommands.set(lastCommandId, { resolve, reject });
      if (!childProcess.connected) return reject(new Error('The app has ended'));
      childProcess.send({ id: lastCommandId, action, parameters } satisfies Command);
    });

  const phoneProcess: PhoneProcess = {
    setup,
    faults,
    ended,
    evaluate: (work, value) => sendCommand('evaluate', String(work), value),
    sql: (text, ...values) =>
      sendCommand('evaluate', '(parameters) => ranch.sql(...parameters)', [text, ...values]),
    log: () => readFileSync(join(setup.folder, 'log.txt'), 'utf8'),
    async end() {
      childProcess.kill('SIGKILL');
      await ended;
    },
  };
  return new Proxy(phoneProcess as Phone, {
    get: (target, name) =>
      name in target || typeof name !== 'string' || name === 'then'
        ? Reflect.get(target, name)
        : (...all: unknown[]) => sendCommand(name as keyof UserActions, ...all),
  });
}

/** Skips the introduction and signs in as the owner of the demo ranch. */
export async function signIn(phone: Phone) {
  await phone.tap('Skip');
  await phone.type('Email', DEMO_OWNER_LOGIN.email);
  await phone.type('Password', DEMO_OWNER_LOGIN.password);
  await phone.tap('Sign In');
  await phone.waitForText('Green Valley Dairy');
}
