export type Props = Record<string, unknown>;

/** One view of the phone's screen, as React Native describes it to the native side. */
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

export const setEventHandler = (given: Handler) => {
  handler = given;
};

/** Tells a view what happens to it, as if a finger or the system had done it. */
export const sendEvent = ({ handle }: View, event: string, payload: object = {}) =>
  handler(handle, event, payload);
