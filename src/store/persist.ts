import { keyValueStore } from '@/platform/keyValueStore';
import type { Action } from './payloads';

const STORAGE_KEY = 'root';
/**
 * Storage key of earlier versions. They stored each slice as a JSON string of its own, including
 * the tokens.
 */
export const LEGACY_STORAGE_KEY = 'persist:root';

type State = Record<string, object>;
/**
 * The slices that are saved on the device, each with the names of the properties that are not
 * saved.
 */
export type UnsavedFields = Record<string, readonly string[]>;

const omit = (slice: object, fields: readonly string[]) =>
  Object.fromEntries(Object.entries(slice).filter(([name]) => !fields.includes(name)));

function parseSlices(text: string): State {
  const slices = Object.entries(JSON.parse(text) as Record<string, object | string>);
  return Object.fromEntries(
    slices.map(([name, slice]) => [name, typeof slice === 'string' ? JSON.parse(slice) : slice]),
  );
}

/**
 * Returns a reducer that adds the saved slices to the state when it receives a `RESTORED` action.
 * Ignores saved `loading` properties, because nothing is loading after a restart.
 */
export const withRestoredState =
  <S extends object>(
    reducer: (state: S | undefined, action: Action) => S,
    savedSlices: UnsavedFields,
  ) =>
  (state: S | undefined, action: Action): S => {
    const next = reducer(state, action);
    if (action.type !== 'RESTORED') return next;
    const slices = next as unknown as State;
    const restored = action.payload;
    const merged = Object.keys(savedSlices)
      .filter((name) => restored[name])
      .map((name) => [name, { ...slices[name], ...omit(restored[name] as object, ['loading']) }]);
    return { ...next, ...Object.fromEntries(merged) };
  };

interface Store {
  getState(): object;
  dispatch(action: Action<'RESTORED'>): unknown;
  subscribe(listener: () => void): () => void;
}

/**
 * Restores the saved slices, and then saves them after every change. Rejects if the storage can't
 * be read, so that nothing overwrites the saved data.
 */
export async function restoreSlices(store: Store, savedSlices: UnsavedFields): Promise<void> {
  const text =
    (await keyValueStore.get(LEGACY_STORAGE_KEY)) ?? (await keyValueStore.get(STORAGE_KEY)) ?? '{}';
  try {
    store.dispatch({ type: 'RESTORED', payload: parseSlices(text) });
  } catch (error) {
    console.warn('The saved settings are damaged', error);
  }

  let lastWritten = savedSlicesOf(store, savedSlices);
  let isWriting = false;
  store.subscribe(async () => {
    if (isWriting) return;
    isWriting = true;
    // Changes that arrive during a write are saved by the next iteration.
    while (hasChanged(lastWritten, savedSlicesOf(store, savedSlices))) {
      lastWritten = savedSlicesOf(store, savedSlices);
      const text = JSON.stringify(
        Object.fromEntries(
          Object.entries(lastWritten).map(([name, slice]) => [
            name,
            omit(slice, savedSlices[name] ?? []),
          ]),
        ),
      );
      await keyValueStore
        .set(STORAGE_KEY, text)
        .catch((error) => console.warn('Settings could not be saved', error));
    }
    isWriting = false;
  });
}

const savedSlicesOf = (store: Store, savedSlices: UnsavedFields): State =>
  Object.fromEntries(
    Object.keys(savedSlices).map((name) => [name, (store.getState() as State)[name] ?? {}]),
  );

const hasChanged = (before: State, after: State) =>
  Object.keys(after).some((name) => before[name] !== after[name]);
