import { setTimeout } from 'node:timers';
import { installWorklets } from './animationRuntime';

/** Nobody watches: they run ten times as fast. */
const FRAME_MS = 1000 / 60 / 10;

interface Animation {
  frames?: number[];
  toValue?: number;
}

const nothing = () => {};

const animated = {
  startAnimatingNode(
    _id: number,
    _node: number,
    { frames = [], toValue }: Animation,
    done?: (end: object) => void,
  ) {
    setTimeout(() => done?.({ finished: true, value: toValue }), frames.length * FRAME_MS);
  },
  getValue: (_node: number, tell: (value: number) => void) => tell(0),
  queueAndExecuteBatchedOperations: undefined,
};

/** Every other function is there and does nothing. */
const quiet = <Known extends object>(known: Known) =>
  new Proxy(known, { get: (_, name) => (name in known ? Reflect.get(known, name) : nothing) });

let ids = 0;

/** Sensors, the keyboard and layout animations: registering gives a number, and nothing happens. */
const reanimated = new Proxy(
  {},
  {
    get: (_, name) => () => {
      if (/^(is|get.*Flag)/.test(String(name))) return false;
      ids += 1;
      return ids;
    },
  },
);

export const animationModules = {
  NativeAnimatedModule: quiet(animated),
  NativeAnimatedTurboModule: quiet(animated),
  WorkletsModule: {
    start: nothing,
    installTurboModule: installWorklets,
  },
  ReanimatedModule: {
    installTurboModule() {
      Object.assign(globalThis, { __reanimatedModuleProxy: reanimated });
      return true;
    },
  },
};
