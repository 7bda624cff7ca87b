import { keyValueStore } from '@/platform/keyValueStore';
import type { Action } from './actionPayloads';

const STORAGE_KEY = 'root';
/**
 * Key under which earlier versions of the app have saved the Redux store. They saved each part as a
 * JSON text of its own, and also the sign-in tokens.
 */
export const LEGACY_STORAGE_KEY = 'persist:root';

type State = Record<string, object>;
/**
 * The parts of the Redux store that the app saves on the device, each with the names of the
 * properties that it does not save.
 */
export type UnsavedFieldsBySlice = Record<string, readonly string[]>;

const omit = (slice: object, fields: readonly string[]) =>
  Object.fromEntries(Object.entries(slice).filter(([name]) => !fields.includes(name)));

function parseSlices(text: string): State {
  const slices = Object.entries(JSON.parse(text) as Record<string, object | string>);
  return Object.fromEntries(
    slices.map(([name, slice]) => [name, typeof slice === 'string' ? JSON.parse(slice) : slice]),
  );
}

/**
 * Returns a reducer that puts the saved parts back into the Redux store when the app starts.
 * Ignores saved `loading` properties, because after a restart nothing is loading.
 */
export const withRestoredState =
  <S extends object>(
    reducer: (state: S | undefined, action: Action) => S,
    savedSlices: UnsavedFieldsBySlice,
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
 * Reads the saved parts of the Redux store from the device, and then saves them again after every
 * change. Rejects if they can't be read, so that the app does not overwrite them.
 */
export async function restoreAndAutosaveSlices(
  store: Store,
  savedSlices: UnsavedFieldsBySlice,
): Promise<void> {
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
    // If the Redux store changes while it is being saved, it is saved once more.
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

const savedSlicesOf = (store: Store, savedSlices: UnsavedFieldsBySlice): State =>
  Object.fromEntries(
    Object.keys(savedSlices).map((name) => [name, (store.getState() as State)[name] ?? {}]),
  );

const hasChanged = (before: State, after: State) =>
  Object.keys(after).some((name) => before[name] !== after[name]);
