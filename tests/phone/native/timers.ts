import { performance } from 'node:perf_hooks';
import * as timers from 'node:timers';
import { isIos, state } from '../device/phoneState';

type Callback = (...parameters: unknown[]) => void;

/**
 * Running timers by id. On a phone, `setTimeout` returns a number; in Node.js it returns an object.
 */
const runningTimers = new Map<number, NodeJS.Timeout>();
let lastId = 0;

const FRAME_MS = 16;

function createTimerFunction(start: typeof timers.setTimeout, repeats: boolean) {
  return (callback: Callback, ms = 0, ...parameters: unknown[]) => {
    lastId += 1;
    const id = lastId;
    const run = () => {
      // Android runs no timers while the user uses another app, or while the phone is locked.
      if (!isIos && state.isInBackground) {
        if (!repeats) runningTimers.set(id, timers.setTimeout(run, FRAME_MS));
        return;
      }
      if (!repeats) runningTimers.delete(id);
      callback(...parameters);
    };
    runningTimers.set(id, start(run, ms));
    return id;
  };
}

function clearTimer(id: number) {
  timers.clearTimeout(runningTimers.get(id));
  runningTimers.delete(id);
}

const setTimeout = createTimerFunction(timers.setTimeout, false);

const now = () => performance.now();

export const timerGlobals = {
  setTimeout,
  setInterval: createTimerFunction(timers.setInterval as typeof timers.setTimeout, true),
  requestAnimationFrame: (callback: Callback) => setTimeout(() => callback(now()), FRAME_MS),
  clearTimeout: clearTimer,
  clearInterval: clearTimer,
  cancelAnimationFrame: clearTimer,
  nativePerformanceNow: now,
};

const noop = () => {};

export const timerModules = {
  NativeMicrotasksCxx: {
    queueMicrotask: (callback: () => void) => void Promise.resolve().then(callback),
  },
  NativeIdleCallbacksCxx: {
    requestIdleCallback: (callback: Callback) =>
      setTimeout(() => callback({ didTimeout: false, timeRemaining: () => 10 }), FRAME_MS),
    cancelIdleCallback: clearTimer,
  },
  NativePerformanceCxx: {
    now,
    timeOrigin: () => performance.timeOrigin,
    markWithResult: now,
    measure: () => [0, 0],
    getSimpleMemoryInfo: () => ({}),
    getReactNativeStartupTiming: () => ({}),
    getSupportedPerformanceEntryTypes: () => [],
    getEventCounts: () => [],
    clearMarks: noop,
    clearMeasures: noop,
    reportMark: noop,
    reportMeasure: noop,
  },
};
