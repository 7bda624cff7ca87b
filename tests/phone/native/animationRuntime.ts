import { performance } from 'node:perf_hooks';
import { setImmediate, setTimeout } from 'node:timers';
import { createContext, runInContext } from 'node:vm';
import { reportFault } from '../device/phoneState';
import { descendants, type Props, rootViews, type View } from '../device/viewTree';

// The native side of react-native-worklets and react-native-reanimated: a second JavaScript runtime
// that computes animations, and the copies of values that travel between it and the application.

// biome-ignore lint/suspicious/noExplicitAny: both runtimes are told apart by their globals only.
type Global = Record<string, any>;

/** Gives a value, or its copy, as an object of the runtime that asks for it. */
type Copy = (runtime: Global) => unknown;

const FRAME_MS = 16;

const application = globalThis as Global;
const context = createContext({});
const ui: Global = runInContext('globalThis', context);

const copies = new WeakMap<object, Copy>();

/** What the libraries keep in place of a value: they add properties of their own. */
function reference(copy: Copy) {
  const made = { __serializableRef: true };
  copies.set(made, copy);
  return made;
}

const same = (value?: unknown) => reference(() => value);

const copyTo = (runtime: Global, kept: unknown) =>
  copies.has(kept as object) ? copies.get(kept as object)?.(runtime) : kept;

/** Made once for each runtime, since both change it afterwards. */
function once(make: Copy): Copy {
  const made = new Map<Global, unknown>();
  return (runtime) => {
    if (!made.has(runtime)) made.set(runtime, make(runtime));
    return made.get(runtime);
  };
}

const list = (items: unknown[]) =>
  reference((runtime) => runtime.Array.from(items.map((item) => copyTo(runtime, item))));

const record =
  (members: object): Copy =>
  (runtime) => {
    const made = new runtime.Object();
    for (const [name, member] of Object.entries(members)) made[name] = copyTo(runtime, member);
    return made;
  };

const worklet = (members: object) =>
  reference(once((runtime) => runtime.__valueUnpacker(record(members)(runtime))));

/** A function stays in its runtime; the other one can only ask for it to be called. */
function functionOf(home: Global, called: object) {
  return reference(
    once((runtime) => {
      if (runtime === home) return called;
      const named = runtime.__remoteFunctionUnpacker('');
      copies.set(named, (asking) => (asking === home ? called : named));
      return named;
    }),
  );
}

function synchronizable(initial: unknown, isFixed: boolean) {
  const cell = { content: initial };
  const make = () => {
    const made = {};
    cells.set(made, cell);
    return made;
  };
  const made = make();
  copies.set(
    made,
    once((runtime) =>
      runtime === application ? made : runtime.__synchronizableUnpacker(make(), isFixed),
    ),
  );
  return made;
}
const cells = new WeakMap<object, { content: unknown }>();

const shareable = (_host: number, initial: unknown, _sync: boolean, decorate: unknown) => {
  const made = reference(
    once((runtime) =>
      runtime === application
        ? made
        : runtime.__shareableHostUnpacker(copyTo(runtime, initial), copyTo(runtime, decorate)),
    ),
  );
  return made;
};

/** Runs in the runtime for animations; its answer is a reference. */
const runOnUI = (called: unknown, given: unknown[] = []) =>
  (copyTo(ui, called) as (...all: unknown[]) => unknown)(...given);

function later(work: () => void) {
  setImmediate(() => {
    try {
      work();
    } catch (failure) {
      reportFault(`an animation: ${(failure as Error).stack}`);
    }
  });
}

const callOnApplication = (called: unknown, given: unknown) =>
  later(() =>
    (copyTo(application, called) as (...all: unknown[]) => void)(
      ...((copyTo(application, given) as unknown[]) ?? []),
    ),
  );

/** What both runtimes reach under `__workletsModuleProxy`. */
const workletsFor = (runtime: Global) => ({
  loadUnpackersWithCode(...sources: string[]) {
    // Each comes with its place and its source map.
    for (let at = 0; at < sources.length; at += 3) runInContext(sources[at] as string, context)();
  },
  createSerializableString: same,
  createSerializableNumber: same,
  createSerializableBoolean: same,
  createSerializableBigInt: same,
  createSerializableNull: () => same(null),
  createSerializableUndefined: () => same(),
  createSerializableHostObject: same,
  createSerializableTurboModuleLike: (_members: object, module: object) => same(module),
  createSerializableArray: list,
  createSerializableObject: (members: object, isKept: boolean) =>
    reference(isKept ? once(record(members)) : record(members)),
  createSerializableLEGACY: (members: object, value: unknown) =>
    typeof value === 'function' ? functionOf(runtime, value) : reference(record(members)),
  createSerializableMap: (names: unknown[], values: unknown[]) =>
    reference(
      (asking) =>
        new asking.Map(names.map((name, at) => [copyTo(asking, name), copyTo(asking, values[at])])),
    ),
  createSerializableSet: (values: unknown[]) =>
    reference((asking) => new asking.Set(values.map((value) => copyTo(asking, value)))),
  createSerializableRegExp: (source: string, flags: string) =>
    reference((asking) => new asking.RegExp(source, flags)),
  createSerializableError: (_name: string, message: string) =>
    reference((asking) => new asking.Error(message)),
  createSerializableNonWorkletFunction: (called: object) => functionOf(runtime, called),
  createSerializableWorklet: worklet,
  createShareable: shareable,
  registerCustomSerializable(_is: unknown, pack: unknown, unpack: unknown, id: number) {
    ui.__customSerializationRegistry[id] = {
      determine: copyTo(ui, _is),
      pack: copyTo(ui, pack),
      unpack: copyTo(ui, unpack),
    };
  },
  createCustomSerializable: (packed: unknown, id: number) =>
    reference((asking) => asking.__customSerializableUnpacker(copyTo(asking, packed), id)),
  createSynchronizable: synchronizable,
  synchronizableGetDirty: (one: object) => copyTo(runtime, cells.get(one)?.content),
  synchronizableGetBlocking: (one: object) => copyTo(runtime, cells.get(one)?.content),
  synchronizableSetDirty: (one: object, content: unknown) =>
    void Object.assign(cells.get(one) ?? {}, { content }),
  synchronizableSetBlocking: (one: object, content: unknown) =>
    void Object.assign(cells.get(one) ?? {}, { content }),
  synchronizableLock() {},
  synchronizableUnlock() {},
  runOnUISync: (called: unknown) => copyTo(runtime, runOnUI(called)),
  runOnRuntimeSyncWithId: (_id: number, called: unknown) => copyTo(runtime, runOnUI(called)),
  scheduleOnRuntimeWithId: (_id: number, called: unknown) => later(() => runOnUI(called)),
  scheduleOnUI: (called: unknown, given: unknown) =>
    later(() => {
      const all = copyTo(ui, given) as unknown[][];
      for (const [at, one] of (copyTo(ui, called) as unknown[]).entries()) runOnUI(one, all[at]);
    }),
  scheduleOnRN: callOnApplication,
  handlePromise: (settle: unknown, value: unknown) => callOnApplication(settle, list([value])),
  reportFatalErrorOnJS: (message: string) => reportFault(`an animation: ${message}`),
  getStaticFeatureFlag: () => false,
  setDynamicFeatureFlag() {},
  isRuntimeAlive: () => true,
  getCurrentThreadId: () => '1',
  getUIRuntimeHolder: () => ({}),
  getUISchedulerHolder: () => ({}),
});

/** Animated properties lie over those that React has set. */
function updateProps(operations: { shadowNodeWrapper: View; updates: Props }[]) {
  const shown = new Map(Array.from(descendants(rootViews()), (view) => [view.tag, view]));
  for (const { shadowNodeWrapper, updates } of operations)
    Object.assign((shown.get(shadowNodeWrapper.tag) ?? shadowNodeWrapper).props, updates);
}

export function installWorklets() {
  const worklets = workletsFor(ui);
  Object.assign(ui, {
    global: ui,
    __RUNTIME_KIND: 2,
    __RUNTIME_NAME: 'UI',
    __workletsModuleProxy: worklets,
    _createSerializableString: same,
    _createSerializableNumber: same,
    _createSerializableBoolean: same,
    _createSerializableBigInt: same,
    _createSerializableNull: () => same(null),
    _createSerializableUndefined: () => same(),
    _createSerializableHostObject: same,
    _createSerializableArray: list,
    _createSerializableSynchronizable: (value: object) => value,
    _toString: String,
    _getAnimationTimestamp: () => performance.now(),
    _updateProps: updateProps,
    _maybeFlushUIUpdatesQueue() {},
    __drainMicrotasks() {},
    __nativeRequestAnimationFrame: (work: (time: number) => void) =>
      void setTimeout(() => work(performance.now()), FRAME_MS),
    HermesInternal: { enqueueJob: (job: () => void) => void Promise.resolve().then(job) },
    performance: { now: () => performance.now() },
  });
  application.__workletsModuleProxy = workletsFor(application);
  return true;
}
