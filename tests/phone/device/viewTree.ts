export type Props = Record<string, unknown>;

/** A view as React Native's renderer passes it to the native code. */
export interface View {
  tag: number;
  name: string;
  root: number;
  props: Props;
  handle: object;
  children: View[];
}

const roots = new Map<number, View[]>();

export const setRootViews = (root: number, views: View[]) => roots.set(root, views);

export const rootViews = (): View[] => [...roots.values()].flat();

export function* descendants(views: View[]): Generator<View> {
  for (const view of views) {
    yield view;
    yield* descendants(view.children);
  }
}

export const isText = ({ name }: View) => /^RCT(Virtual|Selectable|Raw)?Text$/.test(name);

export const textOf = ({ name, props, children }: View): string =>
  name === 'RCTRawText' ? String(props.text) : children.map(textOf).join('');

type Handler = (handle: object, event: string, payload: object) => void;
let handler: Handler;

export const setEventHandler = (newHandler: Handler) => {
  handler = newHandler;
};

/** Sends a native event, such as a touch, to a view. */
export const sendEvent = ({ handle }: View, event: string, payload: object = {}) =>
  handler(handle, event, payload);
