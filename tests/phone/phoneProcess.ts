import { spawn } from 'node:child_process';
import { mkdtempSync, readFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { DEMO_OWNER } from '../../backend/client';
import type { SqlValue } from '../../src/platform/sqlValue';
import type { RunningApp } from '../helpers/runningApp';
import type { PhoneSetup } from './device/phoneState';
import type { Command, Reply } from './device/runApp';
import type { UserActions } from './device/userActions';

interface Body extends RunningApp {
  readonly setup: PhoneSetup;
  /** What a phone's user would have suffered from. */
  readonly faults: string[];
  /** Rows of the phone's database, as the application reads them. */
  sql(text: string, ...values: SqlValue[]): Promise<Record<string, SqlValue>[]>;
  /** What the application, and the phone, have written down so far. */
  log(): string;
  /** Comes when the application is ended, by whomever. */
  readonly ended: Promise<void>;
  end(): Promise<void>;
}

export type Phone = Omit<UserActions, 'evaluate'> & Body;

/** Starts the application's real bundle on a phone of its own, or again on one that was in use before. */
export function startPhone(given: Pick<PhoneSetup, 'os' | 'apiUrl'> & Partial<PhoneSetup>): Phone {
  const setup: PhoneSetup = {
    folder: mkdtempSync(join(tmpdir(), `${given.os}-`)),
    timeZone: 'America/Denver',
    online: true,
    unlocked: true,
    ...given,
  };
  const application = spawn(
    process.execPath,
    ['--import', 'tsx', join(__dirname, 'device/application.ts')],
    {
      env: { ...process.env, TZ: setup.timeZone, PHONE: JSON.stringify(setup) },
      stdio: ['ignore', 'inherit', 'inherit', 'ipc'],
      serialization: 'advanced',
    },
  );

  const waiting = new Map<number, { resolve(result: never): void; reject(why: Error): void }>();
  const faults: string[] = [];
  application.on('message', (message: Reply | { fault: string }) => {
    if ('fault' in message) return void faults.push(message.fault);
    const wish = waiting.get(message.id);
    waiting.delete(message.id);
    if ('failure' in message) wish?.reject(new Error(message.failure));
    else wish?.resolve(message.result as never);
  });
  const ended = new Promise<void>((resolve) => application.once('exit', () => resolve()));
  void ended.then(() => {
    for (const { reject } of waiting.values()) reject(new Error('The application has ended'));
  });

  let wishes = 0;
  const wish = (hand: keyof UserActions, ...all: unknown[]) =>
    new Promise<never>((resolve, reject) => {
      wishes += 1;
      waiting.set(wishes, { resolve, reject });
      if (!application.connected) return reject(new Error('The application has ended'));
      application.send({ id: wishes, action: hand, parameters: all } satisfies Command);
    });

  const body: Body = {
    setup,
    faults,
    ended,
    evaluate: (work, value) => wish('evaluate', String(work), value),
    sql: (text, ...values) => wish('evaluate', '(all) => ranch.sql(...all)', [text, ...values]),
    log: () => readFileSync(join(setup.folder, 'log.txt'), 'utf8'),
    async end() {
      application.kill('SIGKILL');
      await ended;
    },
  };
  return new Proxy(body as Phone, {
    get: (own, name) =>
      name in own || typeof name !== 'string' || name === 'then'
        ? Reflect.get(own, name)
        : (...all: unknown[]) => wish(name as keyof UserActions, ...all),
  });
}

/** Signs the owner of the demo ranch in, who sees the introduction first. */
export async function signIn(phone: Phone) {
  await phone.tap('Skip');
  await phone.type('Email', DEMO_OWNER.email);
  await phone.type('Password', DEMO_OWNER.password);
  await phone.tap('Sign In');
  await phone.waitForText('Green Valley Dairy');
}
