import { keyValue } from '@/platform/keyValue';
import type { Action } from './payloads';

const KEY = 'root';

type State = Record<string, object>;
/** For each slice that outlives the application, the fields that do not. */
export type Kept = Record<string, readonly string[]>;

const without = (slice: object, fields: readonly string[]) =>
  Object.fromEntries(Object.entries(slice).filter(([name]) => !fields.includes(name)));

/** Lets a reducer take back what was kept; fields that are never kept stay as they are. */
export const restorable =
  <S extends object>(reducer: (state: S | undefined, action: Action) => S, kept: Kept) =>
  (state: S | undefined, action: Action): S => {
    const next = reducer(state, action);
    if (action.type !== 'RESTORED') return next;
    const slices = next as unknown as State;
    const restored = action.payload;
    const merged = Object.keys(kept)
      .filter((name) => restored[name])
      .map((name) => [
        name,
        { ...slices[name], ...without(restored[name] as object, kept[name] ?? []) },
      ]);
    return { ...next, ...Object.fromEntries(merged) };
  };

interface Store {
  getState(): object;
  dispatch(action: Action<'RESTORED'>): unknown;
  subscribe(listener: () => void): () => void;
}

/** Brings the kept slices back once, and from then on writes each change of them. */
export async function restore(store: Store, kept: Kept): Promise<void> {
  try {
    const text = await keyValue.get(KEY);
    if (text) store.dispatch({ type: 'RESTORED', payload: JSON.parse(text) });
  } catch (error) {
    console.warn('The settings of the last run could not be read', error);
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
      await keyValue.set(KEY, text).catch((error) => console.warn('Settings not kept', error));
    }
    writing = false;
  });
}

const slicesOf = (store: Store, kept: Kept): State =>
  Object.fromEntries(
    Object.keys(kept).map((name) => [name, (store.getState() as State)[name] ?? {}]),
  );

const changed = (before: State, after: State) =>
  Object.keys(after).some((name) => before[name] !== after[name]);
