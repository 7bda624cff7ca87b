import { isIos, reportFaultOnce } from './phoneState';
import { updateSheets } from './sheets';
import { runCommand, updateField } from './textFields';
import {
  descendants,
  isText,
  type Props,
  sendEvent,
  setEventHandler,
  setRootViews,
  textOf,
  type View,
} from './viewTree';

const WIDTH = 390;
const HEIGHT = 844;
/** Nothing is laid out here: every view claims the same place. */
export const VIEW_RECT = [0, 0, WIDTH, 700] as const;
export const SCREEN_FRAME = { x: 0, y: 0, width: WIDTH, height: HEIGHT };
export const SAFE_AREA_INSETS = { top: 47, bottom: 34, left: 0, right: 0 };

/** What a view hears once, when it first stands on the screen. */
const arrived = new WeakSet<object>();

function arrive(view: View) {
  const { handle, props, name, tag } = view;
  if (!handle || arrived.has(handle)) return;
  arrived.add(handle);
  const [x, y, width, height] = VIEW_RECT;
  const isProvider = name.includes('SafeAreaProvider');
  if (!isProvider && !props.onLayout) return;
  setTimeout(() => {
    if (isProvider)
      sendEvent(view, 'topInsetsChange', { insets: SAFE_AREA_INSETS, frame: SCREEN_FRAME });
    if (props.onLayout)
      sendEvent(view, 'topLayout', { target: tag, layout: { x, y, width, height } });
  });
}

/** Android ends the application over it. */
function checkText(view: View) {
  const stray = isText(view) ? undefined : view.children.find(({ name }) => name === 'RCTRawText');
  if (stray)
    reportFaultOnce(
      `a text outside of a text: ${JSON.stringify(stray.props.text)} in ${view.name} beside ${JSON.stringify(textOf(view).slice(0, 60))}`,
    );
}

function show(root: number, views: View[]) {
  setRootViews(root, [...views]);
  for (const view of descendants(views)) {
    checkText(view);
    updateField(view);
    arrive(view);
  }
  updateSheets(views, isIos);
}

/** Libraries recognise an object of the native side by this name, and don't copy it. */
const native = (view: View): View => Object.defineProperty(view, 'REANIMATED_MAGIC_KEY', {});

const make = (
  tag: number,
  name: string,
  root: number,
  props: Props | null,
  handle: object,
  children: View[] = [],
): View => native({ tag, name, root, props: props ?? {}, handle, children });

const nothing = () => {};

/** The native side of React's renderer. */
export const fabric = {
  createNode: make,
  cloneNode: (view: View) => native({ ...view, children: [...view.children] }),
  cloneNodeWithNewChildren: (view: View, children: View[] = []) =>
    native({ ...view, children: [...children] }),
  cloneNodeWithNewProps: (view: View, props: Props) =>
    native({ ...view, props: { ...view.props, ...props }, children: [...view.children] }),
  cloneNodeWithNewChildrenAndProps: (view: View, ...given: [Props | View[], Props | View[]]) => {
    const children = given.find(Array.isArray) as View[] | undefined;
    const props = given.find((one) => !Array.isArray(one)) as Props | undefined;
    return native({ ...view, props: { ...view.props, ...props }, children: [...(children ?? [])] });
  },
  createChildSet: (): View[] => [],
  appendChild(parent: View, child: View) {
    parent.children.push(child);
    return parent;
  },
  appendChildToSet: (set: View[], child: View) => void set.push(child),
  completeRoot: show,
  registerEventHandler: setEventHandler,
  dispatchCommand: runCommand,
  measure: (_: View, done: (...place: number[]) => void) => done(...VIEW_RECT, 0, 0),
  measureInWindow: (_: View, done: (...place: number[]) => void) => done(...VIEW_RECT),
  measureLayout: (_: View, __: View, ___: () => void, done: (...place: number[]) => void) =>
    done(...VIEW_RECT),
  getBoundingClientRect: () => VIEW_RECT,
  setNativeProps: nothing,
  sendAccessibilityEvent: nothing,
  setIsJSResponder: nothing,
  configureNextLayoutAnimation: nothing,
  findNodeAtPoint: nothing,
  findShadowNodeByTag_DEPRECATED: () => null,
  compareDocumentPosition: () => 0,
  unstable_DefaultEventPriority: 32,
  unstable_DiscreteEventPriority: 2,
  unstable_ContinuousEventPriority: 8,
  unstable_IdleEventPriority: 268435456,
  unstable_getCurrentEventPriority: () => 32,
};
