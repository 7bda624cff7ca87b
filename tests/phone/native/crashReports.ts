import { Buffer } from 'node:buffer';
import { writeToPhoneLog } from '../device/phoneState';
import { NativeError, runAfterRandomDelay } from './runAfterRandomDelay';

let started = false;

/**
 * Native module of @sentry/react-native. Writes crash reports to the phone's log instead of sending
 * them.
 */
export const crashReports = {
  initNativeSdk: ({ dsn }: { dsn?: string }) =>
    runAfterRandomDelay(() => {
      if (!dsn) throw new NativeError('RNSentry', 'A DSN is required');
      started = true;
      return true;
    }),
  captureEnvelope: (envelope: string) =>
    runAfterRandomDelay(() => {
      if (!started) throw new NativeError('RNSentry', 'The native side was not started');
      writeToPhoneLog(`→ reports ${Buffer.from(envelope, 'base64')}`);
    }),
};
