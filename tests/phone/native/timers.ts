import { performance } from 'node:perf_hooks';
import * as timers from 'node:timers';

type Work = (...given: unknown[]) => void;

/** The handles of Node.js are objects; those of a phone are numbers. */
const running = new Map<number, NodeJS.Timeout>();
let ids = 0;

function begin(start: typeof timers.setTimeout, repeats: boolean) {
  return (work: Work, ms = 0, ...given: unknown[]) => {
    ids += 1;
    const id = ids;
    const run = () => {
      if (!repeats) running.delete(id);
      work(...given);
    };
    running.set(id, start(run, ms));
    return id;
  };
}

function end(id: number) {
  timers.clearTimeout(running.get(id));
  running.delete(id);
}

const setTimeout = begin(timers.setTimeout, false);
const FRAME_MS = 16;

export const now = () => performance.now();

export const timerGlobals = {
  setTimeout,
  setInterval: begin(timers.setInterval as typeof timers.setTimeout, true),
  requestAnimationFrame: (work: Work) => setTimeout(() => work(now()), FRAME_MS),
  clearTimeout: end,
  clearInterval: end,
  cancelAnimationFrame: end,
  nativePerformanceNow: now,
};

const nothing = () => {};

export const timerModules = {
  NativeMicrotasksCxx: { queueMicrotask: (work: () => void) => void Promise.resolve().then(work) },
  NativeIdleCallbacksCxx: {
    requestIdleCallback: (work: Work) =>
      setTimeout(() => work({ didTimeout: false, timeRemaining: () => 10 }), FRAME_MS),
    cancelIdleCallback: end,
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
    clearMarks: nothing,
    clearMeasures: nothing,
    reportMark: nothing,
    reportMeasure: nothing,
  },
};
