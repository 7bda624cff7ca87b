import { performance } from 'node:perf_hooks';
import { setImmediate, setTimeout } from 'node:timers';
import { createContext, runInContext } from 'node:vm';
import { updateAnimatedStyle } from '../device/layout';
import { animatedProps, reportLayouts } from '../device/layoutEvents';
import { reportFault } from '../device/phoneState';
import { runListCommand } from '../device/scrolling';
import { descendants, type NativeView, type Props, rootViews } from '../device/viewTree';

// Simulates the native code of react-native-worklets and react-native-reanimated. Animations run in
// a second JavaScript runtime, and values are copied between it and the app's runtime.

// biome-ignore lint/suspicious/noExplicitAny: the global object of a runtime has any properties.
type Global = Record<string, any>;

/**
 * Function that returns a value for use in `runtime`: the value itself, or a copy that was created
 * in `runtime`.
 */
type Copy = (runtime: Global) => unknown;

const FRAME_MS = 16;

const app = globalThis as Global;
const context = createContext({});
const ui: Global = runInContext('globalThis', context);

const copyFunctions = new WeakMap<object, Copy>();

/**
 * Creates a reference: an object by which the animation libraries refer to a value of another
 * JavaScript runtime. `copy` returns the value for a runtime.
 */
function createReference(copy: Copy) {
  const result = { __serializableRef: true };
  copyFunctions.set(result, copy);
  return result;
}

const referenceTo = (value?: unknown) => createReference(() => value);

const copyTo = (runtime: Global, value: unknown) =>
  copyFunctions.has(value as object) ? copyFunctions.get(value as object)?.(runtime) : value;

/**
 * Returns a function that calls `make` only once for each runtime, and then returns the same object
 * for this runtime again.
 */
function copyOnce(make: Copy): Copy {
  const result = new Map<Global, unknown>();
  return (runtime) => {
    if (!result.has(runtime)) result.set(runtime, make(runtime));
    return result.get(runtime);
  };
}

const list = (items: unknown[]) =>
  createReference((runtime) => runtime.Array.from(items.map((item) => copyTo(runtime, item))));

const record =
  (members: object): Copy =>
  (runtime) => {
    const result = new runtime.Object();
    for (const [name, member] of Object.entries(members)) result[name] = copyTo(runtime, member);
    return result;
  };

const worklet = (members: object) =>
  createReference(copyOnce((runtime) => runtime.__valueUnpacker(record(members)(runtime))));

/**
 * Creates a reference to a function that can run only in the runtime `home`. Another runtime gets
 * an object that stands for the function.
 */
function functionReference(home: Global, fn: object) {
  return createReference(
    copyOnce((runtime) => {
      if (runtime === home) return fn;
      const standIn = runtime.__remoteFunctionUnpacker('');
      copyFunctions.set(standIn, (targetRuntime) => (targetRuntime === home ? fn : standIn));
      return standIn;
    }),
  );
}

function synchronizable(initial: unknown, isFixed: boolean) {
  const cell = { content: initial };
  const make = () => {
    const result = {};
    cells.set(result, cell);
    return result;
  };
  const result = make();
  copyFunctions.set(
    result,
    copyOnce((runtime) =>
      runtime === app ? result : runtime.__synchronizableUnpacker(make(), isFixed),
    ),
  );
  return result;
}
const cells = new WeakMap<object, { content: unknown }>();

const shareable = (_host: number, initial: unknown, _sync: boolean, decorate: unknown) => {
  const result = createReference(
    copyOnce((runtime) =>
      runtime === app
        ? result
        : runtime.__shareableHostUnpacker(copyTo(runtime, initial), copyTo(runtime, decorate)),
    ),
  );
  return result;
};

/** Calls a function in the animation runtime. Returns a reference to the function's result. */
export const runOnUI = (fn: unknown, parameters: unknown[] = []) =>
  (copyTo(ui, fn) as (...all: unknown[]) => unknown)(...parameters);

function runSoon(work: () => void) {
  setImmediate(() => {
    try {
      work();
    } catch (failure) {
      reportFault(`an animation: ${(failure as Error).stack}`);
    }
  });
}

const callInApp = (fn: unknown, parameters: unknown) =>
  runSoon(() =>
    (copyTo(app, fn) as (...all: unknown[]) => void)(
      ...((copyTo(app, parameters) as unknown[]) ?? []),
    ),
  );

/** Creates the native object `__workletsModuleProxy` for a runtime. */
const createWorkletsModule = (runtime: Global) => ({
  loadUnpackersWithCode(...sources: string[]) {
    // The arguments are groups of three: source code, its location and its source map.
    for (let at = 0; at < sources.length; at += 3) runInContext(sources[at] as string, context)();
  },
  createSerializableString: referenceTo,
  createSerializableNumber: referenceTo,
  createSerializableBoolean: referenceTo,
  createSerializableBigInt: referenceTo,
  createSerializableNull: () => referenceTo(null),
  createSerializableUndefined: () => referenceTo(),
  createSerializableHostObject: referenceTo,
  createSerializableTurboModuleLike: (_members: object, module: object) => referenceTo(module),
  createSerializableArray: list,
  createSerializableObject: (members: object, isKept: boolean) =>
    createReference(isKept ? copyOnce(record(members)) : record(members)),
  createSerializableLEGACY: (members: object, value: unknown) =>
    typeof value === 'function'
      ? functionReference(runtime, value)
      : createReference(record(members)),
  createSerializableMap: (names: unknown[], values: unknown[]) =>
    createReference(
      (targetRuntime) =>
        new targetRuntime.Map(
          names.map((name, at) => [copyTo(targetRuntime, name), copyTo(targetRuntime, values[at])]),
        ),
    ),
  createSerializableSet: (values: unknown[]) =>
    createReference(
      (targetRuntime) => new targetRuntime.Set(values.map((value) => copyTo(targetRuntime, value))),
    ),
  createSerializableRegExp: (source: string, flags: string) =>
    createReference((targetRuntime) => new targetRuntime.RegExp(source, flags)),
  createSerializableError: (_name: string, message: string) =>
    createReference((targetRuntime) => new targetRuntime.Error(message)),
  createSerializableNonWorkletFunction: (fn: object) => functionReference(runtime, fn),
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
    createReference((targetRuntime) =>
      targetRuntime.__customSerializableUnpacker(copyTo(targetRuntime, packed), id),
    ),
  createSynchronizable: synchronizable,
  synchronizableGetDirty: (one: object) => copyTo(runtime, cells.get(one)?.content),
  synchronizableGetBlocking: (one: object) => copyTo(runtime, cells.get(one)?.content),
  synchronizableSetDirty: (one: object, content: unknown) =>
    void Object.assign(cells.get(one) ?? {}, { content }),
  synchronizableSetBlocking: (one: object, content: unknown) =>
    void Object.assign(cells.get(one) ?? {}, { content }),
  synchronizableLock() {},
  synchronizableUnlock() {},
  runOnUISync: (fn: unknown) => copyTo(runtime, runOnUI(fn)),
  runOnRuntimeSyncWithId: (_id: number, fn: unknown) => copyTo(runtime, runOnUI(fn)),
  scheduleOnRuntimeWithId: (_id: number, fn: unknown) => runSoon(() => runOnUI(fn)),
  scheduleOnUI: (fn: unknown, parameters: unknown) =>
    runSoon(() => {
      const all = copyTo(ui, parameters) as unknown[][];
      for (const [at, one] of (copyTo(ui, fn) as unknown[]).entries()) runOnUI(one, all[at]);
    }),
  scheduleOnRN: callInApp,
  handlePromise: (settle: unknown, value: unknown) => callInApp(settle, list([value])),
  reportFatalErrorOnJS: (message: string) => reportFault(`an animation: ${message}`),
  getStaticFeatureFlag: () => false,
  setDynamicFeatureFlag() {},
  isRuntimeAlive: () => true,
  getCurrentThreadId: () => '1',
  getUIRuntimeHolder: () => ({}),
  getUISchedulerHolder: () => ({}),
});

/** Overwrites properties of the visible views with animated values. */
function updateProps(operations: { shadowNodeWrapper: NativeView; updates: Props }[]) {
  const viewsByTag = new Map(Array.from(descendants(rootViews()), (view) => [view.tag, view]));
  for (const { shadowNodeWrapper, updates } of operations) {
    const view = viewsByTag.get(shadowNodeWrapper.tag);
    Object.assign((view ?? shadowNodeWrapper).props, updates);
    const { tag } = shadowNodeWrapper;
    animatedProps.set(tag, { ...animatedProps.get(tag), ...updates });
    if (view) updateAnimatedStyle(view);
  }
  reportLayouts();
}

export function installWorkletsRuntime() {
  const worklets = createWorkletsModule(ui);
  Object.assign(ui, {
    global: ui,
    __RUNTIME_KIND: 2,
    __RUNTIME_NAME: 'UI',
    __workletsModuleProxy: worklets,
    _createSerializableString: referenceTo,
    _createSerializableNumber: referenceTo,
    _createSerializableBoolean: referenceTo,
    _createSerializableBigInt: referenceTo,
    _createSerializableNull: () => referenceTo(null),
    _createSerializableUndefined: () => referenceTo(),
    _createSerializableHostObject: referenceTo,
    _createSerializableArray: list,
    _createSerializableSynchronizable: (value: object) => value,
    _toString: String,
    _getAnimationTimestamp: () => performance.now(),
    _updateProps: updateProps,
    _dispatchCommand: runListCommand,
    _maybeFlushUIUpdatesQueue() {},
    __drainMicrotasks() {},
    __nativeRequestAnimationFrame: (work: (time: number) => void) =>
      void setTimeout(() => work(performance.now()), FRAME_MS),
    HermesInternal: { enqueueJob: (job: () => void) => void Promise.resolve().then(job) },
    performance: { now: () => performance.now() },
  });
  app.__workletsModuleProxy = createWorkletsModule(app);
  return true;
}
