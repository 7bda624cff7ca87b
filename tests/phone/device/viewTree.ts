export type Props = Record<string, unknown>;

/** A view as React Native's renderer passes it to the native code. */
export interface NativeView {
  tag: number;
  name: string;
  root: number;
  props: Props;
  handle: object;
  children: NativeView[];
}

const roots = new Map<number, NativeView[]>();

export const setRootViews = (root: number, views: NativeView[]) => roots.set(root, views);

export const rootViews = (): NativeView[] => [...roots.values()].flat();

export function* descendants(views: NativeView[]): Generator<NativeView> {
  for (const view of views) {
    yield view;
    yield* descendants(view.children);
  }
}

export const isTextView = ({ name }: NativeView) => /^RCT(Virtual|Selectable|Raw)?Text$/.test(name);

export const getTextInView = ({ name, props, children }: NativeView): string =>
  name === 'RCTRawText' ? String(props.text) : children.map(getTextInView).join('');

type Handler = (handle: object, event: string, payload: object) => void;
let handler: Handler;

export const setEventHandler = (newHandler: Handler) => {
  handler = newHandler;
};

/** Sends a native event, such as a touch, to a view. */
export const sendEvent = ({ handle }: NativeView, event: string, payload: object = {}) =>
  handler(handle, event, payload);
