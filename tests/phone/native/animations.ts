import { setTimeout } from 'node:timers';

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

/** Values that live beside the application's own thread: opaque, and never in motion. */
const elsewhere = (known: object) =>
  new Proxy(known, {
    get: (_, name) =>
      name in known
        ? Reflect.get(known, name)
        : (value: unknown) => {
            if (/^(is|get.*Flag)/.test(String(name))) return false;
            if (!/^(register|subscribe)/.test(String(name))) return { value };
            ids += 1;
            return ids;
          },
  });

const install = (name: string, known: object) => () => {
  Object.assign(globalThis, { [name]: elsewhere(known) });
  return true;
};

const held = ({ value }: { value: unknown }) => value;

export const animationModules = {
  NativeAnimatedModule: quiet(animated),
  NativeAnimatedTurboModule: quiet(animated),
  WorkletsModule: {
    start: nothing,
    installTurboModule: install('__workletsModuleProxy', {
      synchronizableGetBlocking: held,
      synchronizableGetDirty: held,
    }),
  },
  ReanimatedModule: { installTurboModule: install('__reanimatedModuleProxy', {}) },
};
