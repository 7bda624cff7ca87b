import { randomUUID } from 'node:crypto';

type Listener = (...given: unknown[]) => void;

/** What Expo's native side offers to all of its modules. */
export class EventEmitter {
  #heard = new Map<string, Set<Listener>>();

  addListener(event: string, listener: Listener) {
    const listeners = this.#heard.get(event) ?? new Set();
    this.#heard.set(event, listeners.add(listener));
    return { remove: () => this.removeListener(event, listener) };
  }
  removeListener(event: string, listener: Listener) {
    this.#heard.get(event)?.delete(listener);
  }
  removeAllListeners(event: string) {
    this.#heard.delete(event);
  }
  emit(event: string, ...given: unknown[]) {
    for (const listener of [...(this.#heard.get(event) ?? [])]) listener(...given);
  }
  listenerCount(event: string) {
    return this.#heard.get(event)?.size ?? 0;
  }
}

export class NativeModule extends EventEmitter {}

export class SharedObject extends EventEmitter {
  release() {}
}

class SharedRef extends SharedObject {}

export const defineNativeModule = <Members extends object>(members: Members) =>
  Object.assign(new NativeModule(), members);

export const expoGlobal = (modules: Record<string, object | undefined>, folders: object) => ({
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
