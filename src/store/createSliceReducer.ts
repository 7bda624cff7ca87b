import type { Action, ActionPayload } from './actionPayloads';
import { ACTION_TYPES, type ActionName } from './actionTypes';

type Transitions<State> = {
  [Name in ActionName]?: (state: State, payload: ActionPayload<Name>) => Partial<State>;
};

/**
 * Creates the reducer for one part of the Redux store. `transitions` maps the names of actions to
 * functions that return the changed properties.
 */
export function createSliceReducer<State extends object>(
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
