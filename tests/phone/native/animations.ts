import { setTimeout } from 'node:timers';
import { installWorkletsRuntime, runOnUI } from './animationRuntime';
import { addWorkletEventHandler, removeWorkletEventHandler } from './workletEvents';

/** Duration of an animation frame. Animations run at ten times their normal speed. */
const FRAME_MS = 1000 / 60 / 10;

interface Animation {
  frames?: number[];
  toValue?: number;
}

const noop = () => {};

const animated = {
  startAnimatingNode(
    _id: number,
    _node: number,
    { frames = [], toValue }: Animation,
    done?: (end: object) => void,
  ) {
    setTimeout(() => done?.({ finished: true, value: toValue }), frames.length * FRAME_MS);
  },
  getValue: (_node: number, callback: (value: number) => void) => callback(0),
  queueAndExecuteBatchedOperations: undefined,
};

/**
 * Returns an object with the given `members`. Each other property is a function that does nothing.
 */
const withNoops = <Members extends object>(members: Members) =>
  new Proxy(members, { get: (_, name) => (name in members ? Reflect.get(members, name) : noop) });

let lastId = 0;

/**
 * Native module of Reanimated. Functions that register a listener return a new id and do nothing
 * else.
 */
const reanimated = new Proxy(
  {
    registerEventHandler(handler: unknown, name: string, tag: number) {
      lastId += 1;
      const run = (event: object) => void runOnUI(handler, [Date.now(), event]);
      addWorkletEventHandler(lastId, run, name, tag);
      return lastId;
    },
    unregisterEventHandler: removeWorkletEventHandler,
  },
  {
    get: (members, name) =>
      Reflect.get(members, name) ??
      (() => {
        if (/^(is|get.*Flag)/.test(String(name))) return false;
        lastId += 1;
        return lastId;
      }),
  },
);

export const animationModules = {
  NativeAnimatedModule: withNoops(animated),
  NativeAnimatedTurboModule: withNoops(animated),
  WorkletsModule: {
    start: noop,
    installTurboModule: installWorkletsRuntime,
  },
  ReanimatedModule: {
    installTurboModule() {
      Object.assign(globalThis, { __reanimatedModuleProxy: reanimated });
      return true;
    },
  },
};
