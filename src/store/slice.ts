import { ACTION_TYPES, type ActionName, type Operation, type ReloadType } from './actionTypes';

export interface Action {
  type: string;
  payload?: unknown;
}

/** What an action changes. Each transition names the payload that it reads. */
type Transition<State> = (state: State, payload: never) => Partial<State>;
export type Transitions<State> = Partial<Record<ActionName, Transition<State>>>;

/**
 * A reducer that gives back the very same state for every type it does not know. Where several of
 * the tables name a type, the last one holds.
 */
export function createSlice<State extends object>(
  initial: State,
  ...tables: Transitions<NoInfer<State>>[]
) {
  const transitions = new Map<string, Transition<State>>(
    tables.flatMap((table) =>
      Object.entries(table).map(([name, transition]) => [
        ACTION_TYPES[name as ActionName],
        transition as Transition<State>,
      ]),
    ),
  );
  return (state: State = initial, action: Action): State => {
    const transition = transitions.get(action.type);
    return transition ? { ...state, ...transition(state, action.payload as never) } : state;
  };
}

type OneOrMore<Item> = Item | Item[];
type Field<State> = keyof State & string;

interface Load<State> {
  /** Raised by the request, lowered by its outcome. */
  flag?: OneOrMore<Field<State>>;
  /** The request lowers the flag too: nobody should wait for this. */
  quiet?: boolean;
  /** Takes the result; an absent result leaves what was there. */
  into?: OneOrMore<Field<State>>;
  /** The payload's member that holds the result; the whole payload when left out. */
  from?: string;
  /** How the result joins what was there, instead of taking its place. */
  joins?: (held: never, result: never) => unknown;
  /** What `into` holds after a failure; the same as before when left out. */
  failed?: unknown;
}

const each = <Item extends string>(
  fields: OneOrMore<Item> | undefined,
  value: (f: Item) => unknown,
) => Object.fromEntries(([fields ?? []].flat() as Item[]).map((field) => [field, value(field)]));

/** The three transitions of one operation. */
export function load<State>(
  operation: Operation,
  { flag, quiet, into, from, joins, failed }: Load<State>,
): Transitions<State> {
  const result = (payload: Record<string, unknown> | undefined) =>
    from ? payload?.[from] : payload;
  return {
    [`${operation}_REQUEST`]: () => each(flag, () => !quiet),
    [`${operation}_SUCCESS`]: (state: State, payload: Record<string, unknown> | undefined) => {
      const given = result(payload) as never;
      return {
        ...each(flag, () => false),
        ...each(into, (field) =>
          given == null ? state[field] : joins ? joins(state[field] as never, given) : given,
        ),
      };
    },
    [`${operation}_FAILURE`]: () => ({
      ...each(flag, () => false),
      ...(failed !== undefined && each(into, () => failed)),
    }),
  } as Transitions<State>;
}

/** Lists that are filled from the database, with the flag that such a filling lowers. */
export function reload<State>(
  fields: Partial<Record<ReloadType, Field<State>>>,
  flag?: Field<State>,
): Transitions<State> {
  return Object.fromEntries(
    Object.entries(fields).map(([type, field]) => [
      type,
      (state: State, payload: { data?: unknown }) => ({
        ...each(flag, () => false),
        [field]: payload.data ?? state[field],
      }),
    ]),
  ) as Transitions<State>;
}

/** The payload becomes this field. */
export const take =
  <Name extends string>(field: Name) =>
  (_: unknown, payload: never) =>
    ({ [field]: payload }) as Record<Name, never>;
