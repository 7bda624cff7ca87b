import type { ActionType, Operation } from './actionTypes';

export interface Action {
  type: string;
  payload?: unknown;
}

/** What an action changes. Each transition names the payload that it reads. */
type Transition<State> = (state: State, payload: never) => Partial<State>;
export type Transitions<State> = Partial<Record<ActionType, Transition<State>>>;

/** A reducer that gives back the very same state for every type it does not know. */
export function createSlice<State extends object>(
  initial: State,
  transitions: Transitions<NoInfer<State>>,
) {
  return (state: State = initial, action: Action): State => {
    const transition = (transitions as Record<string, Transition<State> | undefined>)[action.type];
    return transition ? { ...state, ...transition(state, action.payload as never) } : state;
  };
}

interface Load<State> {
  /** Raised by the request, lowered by its outcome. */
  flag: keyof State;
  /** The field that takes the result; an absent result leaves the old one. */
  into?: keyof State;
  /** The payload's member that holds the result; the whole payload when left out. */
  from?: string;
}

/** The three transitions of one operation. */
export function load<State>(operation: Operation, { flag, into, from }: Load<State>) {
  const result = (payload: Record<string, unknown> | undefined) =>
    from ? payload?.[from] : payload;
  return {
    [`${operation}_REQUEST`]: () => ({ [flag]: true }),
    [`${operation}_SUCCESS`]: (state: State, payload: Record<string, unknown> | undefined) => ({
      [flag]: false,
      ...(into && { [into]: result(payload) ?? state[into] }),
    }),
    [`${operation}_FAILURE`]: () => ({ [flag]: false }),
  } as Transitions<State>;
}
