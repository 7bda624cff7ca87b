/** JavaScript modules of React Native that native code calls, by name. */
const callableModules = new Map<
  string,
  () => Record<string, (...parameters: unknown[]) => unknown>
>();

export const registerJavaScriptModule = callableModules.set.bind(callableModules);

export function callJavaScript(module: string, method: string, ...parameters: unknown[]) {
  const jsModule = callableModules.get(module)?.();
  if (!jsModule?.[method]) throw new Error(`React Native has no ${module}.${method}`);
  return jsModule[method](...parameters);
}

/** Sends an event of a native module to the app's JavaScript listeners. */
export const emitDeviceEvent = (event: string, ...parameters: unknown[]) =>
  callJavaScript('RCTDeviceEventEmitter', 'emit', event, ...parameters);
