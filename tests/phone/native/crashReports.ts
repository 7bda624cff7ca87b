import { Buffer } from 'node:buffer';
import { log } from '../device/hardware';
import { inBackground, Refusal } from './background';

let started = false;

/** Takes the reports that @sentry/react-native hands on, and writes them to the log. */
export const crashReports = {
  initNativeSdk: ({ dsn }: { dsn?: string }) =>
    inBackground(() => {
      if (!dsn) throw new Refusal('RNSentry', 'A DSN is required');
      started = true;
      return true;
    }),
  captureEnvelope: (envelope: string) =>
    inBackground(() => {
      if (!started) throw new Refusal('RNSentry', 'The native side was not started');
      log(`→ reports ${Buffer.from(envelope, 'base64')}`);
    }),
};
