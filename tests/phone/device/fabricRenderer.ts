import { isIos, reportFaultOnce } from './phoneState';
import { isSheet, updateSheetsFromViews } from './simulatedSheets';
import { runTextFieldCommand, updateSimulatedTextField } from './simulatedTextFields';
import {
  descendants,
  getTextInView,
  isTextView,
  type NativeView,
  type Props,
  sendEvent,
  setEventHandler,
  setRootViews,
} from './viewTree';

const WIDTH = 390;
const HEIGHT = 844;
/**
 * Position and size `[x, y, width, height]` that every view gets, because the simulated phone
 * doesn't calculate a layout.
 */
export const FRAME_OF_EVERY_VIEW = [0, 0, WIDTH, 700] as const;
export const SCREEN_FRAME = { x: 0, y: 0, width: WIDTH, height: HEIGHT };
export const SAFE_AREA_INSETS = { top: 47, bottom: 34, left: 0, right: 0 };

/** Views that have received their first layout event. */
const laidOutViews = new WeakSet<object>();

/**
 * Sends a view its layout and safe area insets when it appears for the first time. Also tells a map
 * that its style is loaded.
 */
function sendLayout(view: NativeView) {
  const { handle, props, name, tag } = view;
  if (!handle || laidOutViews.has(handle)) return;
  laidOutViews.add(handle);
  if (name === 'MLRNMapView') setTimeout(() => sendEvent(view, 'topDidFinishLoadingStyle'));
  const [x, y, width, height] = FRAME_OF_EVERY_VIEW;
  const isProvider = name.includes('SafeAreaProvider');
  if (!isProvider && !props.onLayout) return;
  setTimeout(() => {
    if (isProvider)
      sendEvent(view, 'topInsetsChange', { insets: SAFE_AREA_INSETS, frame: SCREEN_FRAME });
    if (props.onLayout)
      sendEvent(view, 'topLayout', { target: tag, layout: { x, y, width, height } });
  });
}

/** Reports text that is not inside a `Text` component, because it crashes the app on Android. */
function checkText(view: NativeView) {
  const strayText = isTextView(view)
    ? undefined
    : view.children.find(({ name }) => name === 'RCTRawText');
  if (strayText)
    reportFaultOnce(
      `text outside of a Text component: ${JSON.stringify(strayText.props.text)} in ${view.name} beside ${JSON.stringify(getTextInView(view).slice(0, 60))}`,
    );
}

/** Reports an empty `SafeAreaView` in a sheet, because Android never gives it any space. */
function checkSafeArea(view: NativeView) {
  if (!isIos && isSheet(view))
    for (const { name, children } of descendants(view.children))
      if (name === 'RNCSafeAreaView' && children.length === 0)
        reportFaultOnce('the navigation bar covers the buttons at the bottom of a sheet');
}

/**
 * Reports sizes that browsers respect but phones don't: Yoga, React Native's layout engine, uses 0
 * instead of the `flexBasis`.
 */
function checkFlexBasis({ props, children }: NativeView) {
  if (Number(props.flex) > 0 && props.flexBasis === 'auto')
    reportFaultOnce("phones ignore `flexBasis: 'auto'` beside `flex`");
  if (props.flexWrap !== 'wrap' || children.length < 2) return;
  const flexible = children.filter(
    ({ props: { flex, flexGrow, flexShrink } }) => flex || flexGrow || flexShrink,
  );
  const [only] = flexible;
  if (flexible.length === 1 && only?.props.flexGrow && only.props.flexShrink)
    if (only.props.flexBasis !== 0 && only.props.minWidth === undefined)
      reportFaultOnce(
        `a phone squeezes ${JSON.stringify(getTextInView(only).slice(0, 60))} instead of wrapping the line`,
      );
}

function show(root: number, views: NativeView[]) {
  setRootViews(root, [...views]);
  for (const view of descendants(views)) {
    checkText(view);
    checkSafeArea(view);
    checkFlexBasis(view);
    updateSimulatedTextField(view);
    sendLayout(view);
  }
  updateSheetsFromViews(views, isIos);
}

/** Marks a view as a native object, so that Reanimated does not copy it. */
const markAsNative = (view: NativeView): NativeView =>
  Object.defineProperty(view, 'REANIMATED_MAGIC_KEY', {});

const createView = (
  tag: number,
  name: string,
  root: number,
  props: Props | null,
  handle: object,
  children: NativeView[] = [],
): NativeView => markAsNative({ tag, name, root, props: props ?? {}, handle, children });

const noop = () => {};

/** Simulates `nativeFabricUIManager`, the native part of React Native's renderer. */
export const simulatedFabricRenderer = {
  createNode: createView,
  cloneNode: (view: NativeView) => markAsNative({ ...view, children: [...view.children] }),
  cloneNodeWithNewChildren: (view: NativeView, children: NativeView[] = []) =>
    markAsNative({ ...view, children: [...children] }),
  cloneNodeWithNewProps: (view: NativeView, props: Props) =>
    markAsNative({ ...view, props: { ...view.props, ...props }, children: [...view.children] }),
  cloneNodeWithNewChildrenAndProps: (
    view: NativeView,
    ...changes: [Props | NativeView[], Props | NativeView[]]
  ) => {
    const children = changes.find(Array.isArray) as NativeView[] | undefined;
    const props = changes.find((change) => !Array.isArray(change)) as Props | undefined;
    return markAsNative({
      ...view,
      props: { ...view.props, ...props },
      children: [...(children ?? [])],
    });
  },
  createChildSet: (): NativeView[] => [],
  appendChild(parent: NativeView, child: NativeView) {
    parent.children.push(child);
    return parent;
  },
  appendChildToSet: (set: NativeView[], child: NativeView) => void set.push(child),
  completeRoot: show,
  registerEventHandler: setEventHandler,
  dispatchCommand: runTextFieldCommand,
  measure: (_: NativeView, done: (...place: number[]) => void) =>
    done(...FRAME_OF_EVERY_VIEW, 0, 0),
  measureInWindow: (_: NativeView, done: (...place: number[]) => void) =>
    done(...FRAME_OF_EVERY_VIEW),
  measureLayout: (
    _: NativeView,
    __: NativeView,
    ___: () => void,
    done: (...place: number[]) => void,
  ) => done(...FRAME_OF_EVERY_VIEW),
  getBoundingClientRect: () => FRAME_OF_EVERY_VIEW,
  setNativeProps: noop,
  sendAccessibilityEvent: noop,
  setIsJSResponder: noop,
  configureNextLayoutAnimation: noop,
  findNodeAtPoint: noop,
  findShadowNodeByTag_DEPRECATED: () => null,
  compareDocumentPosition: () => 0,
  unstable_DefaultEventPriority: 32,
  unstable_DiscreteEventPriority: 2,
  unstable_ContinuousEventPriority: 8,
  unstable_IdleEventPriority: 268435456,
  unstable_getCurrentEventPriority: () => 32,
};
