import { randomUUID } from 'node:crypto';

type Listener = (...parameters: unknown[]) => void;

/** Base class of Expo's native modules and shared objects. */
export class EventEmitter {
  #listeners = new Map<string, Set<Listener>>();

  addListener(event: string, listener: Listener) {
    const listeners = this.#listeners.get(event) ?? new Set();
    this.#listeners.set(event, listeners.add(listener));
    return { remove: () => this.removeListener(event, listener) };
  }
  removeListener(event: string, listener: Listener) {
    this.#listeners.get(event)?.delete(listener);
  }
  removeAllListeners(event: string) {
    this.#listeners.delete(event);
  }
  emit(event: string, ...parameters: unknown[]) {
    for (const listener of [...(this.#listeners.get(event) ?? [])]) listener(...parameters);
  }
  listenerCount(event: string) {
    return this.#listeners.get(event)?.size ?? 0;
  }
}

export class NativeModule extends EventEmitter {}

export class SharedObject extends EventEmitter {
  release() {}
}

class SharedRef extends SharedObject {}

export const defineNativeModule = <Members extends object>(members: Members) =>
  Object.assign(new NativeModule(), members);

export const createExpoGlobal = (modules: Record<string, object | undefined>, folders: object) => ({
  EventEmitter,
  NativeModule,
  SharedObject,
  SharedRef,
  modules,
  uuidv4: () => randomUUID(),
  uuidv5: () => randomUUID(),
  getViewConfig: () => null,
  installOnUIRuntime() {},
  reloadAppAsync: async () => {},
  isRunningOnQuest: false,
  ...folders,
});
