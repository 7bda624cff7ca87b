/** Modules of React Native that its native side calls. */
const callable = new Map<string, () => Record<string, (...given: unknown[]) => unknown>>();

export const registerCallable = callable.set.bind(callable);

export function callJavaScript(module: string, method: string, ...given: unknown[]) {
  const made = callable.get(module)?.();
  if (!made?.[method]) throw new Error(`React Native has no ${module}.${method}`);
  return made[method](...given);
}

/** Tells whoever listens to this event of a native module. */
export const emitDeviceEvent = (event: string, ...given: unknown[]) =>
  callJavaScript('RCTDeviceEventEmitter', 'emit', event, ...given);
