import { ACTION_TYPES, type ActionName } from './actionTypes';
import type { Action, Payload } from './payloads';

type Transitions<State> = {
  [Name in ActionName]?: (state: State, payload: Payload<Name>) => Partial<State>;
};

/**
 * One part of the store, from what each action changes in it. What a screen waits for is not kept
 * here: who starts something knows when it has ended.
 */
export function createReducer<State extends object>(
  initial: State,
  transitions: Transitions<NoInfer<State>>,
) {
  type Transition = (state: State, payload: unknown) => Partial<State>;
  const byType = new Map<string, Transition>(
    Object.entries(transitions).map(([name, transition]) => [
      ACTION_TYPES[name as ActionName],
      transition as Transition,
    ]),
  );
  return (state: State = initial, action: Action): State => {
    const transition = byType.get(action.type);
    return transition ? { ...state, ...transition(state, action.payload) } : state;
  };
}
