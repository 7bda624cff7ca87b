import { ACTION_TYPES, type ActionName, type Operation, type ReloadType } from './actionTypes';
import type { Action, Payload, Reloads, Result } from './payloads';

/** What each action changes. */
export type Transitions<State> = {
  [Name in ActionName]?: (state: State, payload: Payload<Name>) => Partial<State>;
};

/**
 * A reducer that gives back the very same state for every type it does not know. Where several of
 * the tables name a type, the last one holds.
 */
export function createSlice<State extends object>(
  initial: State,
  ...tables: Transitions<NoInfer<State>>[]
) {
  type Transition = (state: State, payload: unknown) => Partial<State>;
  const transitions = new Map<string, Transition>(
    tables.flatMap((table) =>
      Object.entries(table).map(([name, transition]) => [
        ACTION_TYPES[name as ActionName],
        transition as Transition,
      ]),
    ),
  );
  return (state: State = initial, action: Action): State => {
    const transition = transitions.get(action.type);
    return transition ? { ...state, ...transition(state, action.payload) } : state;
  };
}

type Flag<State> = {
  [Name in keyof State]: State[Name] extends boolean ? Name : never;
}[keyof State];

const set = (flags: PropertyKey | PropertyKey[], value: boolean) =>
  Object.fromEntries([flags].flat().map((flag) => [flag, value]));

/** What is absent leaves what was there. */
const present = (change: object) =>
  Object.fromEntries(Object.entries(change).filter(([, value]) => value != null));

/**
 * The three transitions of one operation. Its flags are up while it runs; its result changes the
 * state, and so may its failure.
 */
export const load = <State, Name extends Operation>(
  operation: Name,
  flags: Flag<NoInfer<State>> | Flag<NoInfer<State>>[],
  change?: (state: NoInfer<State>, result: NonNullable<Result<Name>>) => Partial<NoInfer<State>>,
  failed?: Partial<NoInfer<State>>,
) =>
  ({
    [`${operation}_REQUEST`]: () => set(flags, true),
    [`${operation}_SUCCESS`]: (state: State, result: Result<Name>) => ({
      ...set(flags, false),
      ...(change && result != null && present(change(state, result))),
    }),
    [`${operation}_FAILURE`]: () => ({ ...set(flags, false), ...failed }),
  }) as Transitions<State>;

type Taking<State, Rows> = {
  [Name in keyof State]: Rows extends State[Name] ? Name : never;
}[keyof State];

/** Lists that are filled from the database, with the flag that such a filling lowers. */
export const reload = <State>(
  lists: { [Type in ReloadType]?: Taking<NoInfer<State>, Reloads[Type]> },
  flags: Flag<NoInfer<State>> | Flag<NoInfer<State>>[] = [],
) =>
  Object.fromEntries(
    Object.entries(lists).map(([type, list]) => [
      type,
      (_: State, { data }: { data?: unknown }) => ({
        ...set(flags, false),
        ...present({ [list]: data }),
      }),
    ]),
  ) as Transitions<State>;

/** The payload becomes this field. */
export const take =
  <Name extends string>(field: Name) =>
  <Value>(_: unknown, payload: Value) =>
    ({ [field]: payload }) as Record<Name, Value>;
