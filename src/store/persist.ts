import { keyValueStore } from '@/platform/keyValueStore';
import type { Action } from './payloads';

const KEY = 'root';
/** Where earlier versions kept the same, each slice as a text of its own, and the tokens with them. */
export const LEGACY_STORAGE_KEY = 'persist:root';

type State = Record<string, object>;
/** For each slice that outlives the application, the fields that are not written. */
export type UnsavedFields = Record<string, readonly string[]>;

const without = (slice: object, fields: readonly string[]) =>
  Object.fromEntries(Object.entries(slice).filter(([name]) => !fields.includes(name)));

function slicesIn(text: string): State {
  const slices = Object.entries(JSON.parse(text) as Record<string, object | string>);
  return Object.fromEntries(
    slices.map(([name, slice]) => [name, typeof slice === 'string' ? JSON.parse(slice) : slice]),
  );
}

/** Lets a reducer take back what was kept. What was under way then is not under way now. */
export const withRestoredState =
  <S extends object>(reducer: (state: S | undefined, action: Action) => S, kept: UnsavedFields) =>
  (state: S | undefined, action: Action): S => {
    const next = reducer(state, action);
    if (action.type !== 'RESTORED') return next;
    const slices = next as unknown as State;
    const restored = action.payload;
    const merged = Object.keys(kept)
      .filter((name) => restored[name])
      .map((name) => [
        name,
        { ...slices[name], ...without(restored[name] as object, ['loading']) },
      ]);
    return { ...next, ...Object.fromEntries(merged) };
  };

interface Store {
  getState(): object;
  dispatch(action: Action<'RESTORED'>): unknown;
  subscribe(listener: () => void): () => void;
}

/**
 * Brings the kept slices back once, and from then on writes each change of them. When they can't be
 * read it fails, and writes nothing over them.
 */
export async function restoreSlices(store: Store, kept: UnsavedFields): Promise<void> {
  const text =
    (await keyValueStore.get(LEGACY_STORAGE_KEY)) ?? (await keyValueStore.get(KEY)) ?? '{}';
  try {
    store.dispatch({ type: 'RESTORED', payload: slicesIn(text) });
  } catch (error) {
    console.warn('The settings of the last run are damaged', error);
  }

  let written = slicesOf(store, kept);
  let writing = false;
  store.subscribe(async () => {
    if (writing) return;
    writing = true;
    // Later changes that arrive during a write are taken along by the next round.
    while (changed(written, slicesOf(store, kept))) {
      written = slicesOf(store, kept);
      const text = JSON.stringify(
        Object.fromEntries(
          Object.entries(written).map(([name, slice]) => [name, without(slice, kept[name] ?? [])]),
        ),
      );
      await keyValueStore.set(KEY, text).catch((error) => console.warn('Settings not kept', error));
    }
    writing = false;
  });
}

const slicesOf = (store: Store, kept: UnsavedFields): State =>
  Object.fromEntries(
    Object.keys(kept).map((name) => [name, (store.getState() as State)[name] ?? {}]),
  );

const changed = (before: State, after: State) =>
  Object.keys(after).some((name) => before[name] !== after[name]);
