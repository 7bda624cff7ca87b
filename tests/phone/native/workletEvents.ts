/** Handlers that run in the animation runtime, by their ids. */
const handlers = new Map<number, { run: (event: object) => void; name: string; tag: number }>();

/** Registers a handler for the event `name`, such as `onScroll`, of the view `tag`. */
export const addWorkletEventHandler = (
  id: number,
  run: (event: object) => void,
  name: string,
  tag: number,
) => void handlers.set(id, { run, name, tag });

export const removeWorkletEventHandler = (id: number) => void handlers.delete(id);

/** Sends an event to the animations that follow a view. */
export function sendWorkletEvent(viewTag: number, eventName: string, payload: object) {
  for (const { run, name, tag } of [...handlers.values()])
    if (tag === viewTag && name === eventName) run({ ...payload, eventName: `${tag}${name}` });
}
