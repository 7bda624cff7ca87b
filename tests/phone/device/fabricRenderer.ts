import { getFrame, getFrameInWindow, setLayoutOutdated } from './layout';
import { animatedProps, reportLayouts } from './layoutEvents';
import { isIos, phoneSetup, reportFaultOnce } from './phoneState';
import { runListCommand } from './scrolling';
import { updateSheetsFromViews } from './simulatedSheets';
import { updateSimulatedTextField } from './simulatedTextFields';
import { getLayer } from './touches';
import { blurHiddenTextField, runTextFieldCommand } from './typing';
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
import { isMapMarker } from './visibleViews';

export const WINDOW_FRAME = {
  x: 0,
  y: 0,
  width: phoneSetup.screen.width,
  height: phoneSetup.screen.height,
};

const appearedViews = new WeakSet<object>();

/**
 * Tells a view its safe area insets when it appears for the first time. Also tells a map that its
 * style is loaded, and an image that its picture is loaded.
 */
function sendFirstEvents(view: NativeView) {
  const { handle, name } = view;
  if (!handle || appearedViews.has(handle)) return;
  appearedViews.add(handle);
  if (name === 'MLRNMapView') setTimeout(() => sendEvent(view, 'topDidFinishLoadingStyle'));
  if (name === 'RCTImageView') setTimeout(() => sendEvent(view, 'topLoad'));
  if (name.includes('SafeAreaProvider'))
    setTimeout(() =>
      sendEvent(view, 'topInsetsChange', { insets: phoneSetup.screen.insets, frame: WINDOW_FRAME }),
    );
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

/**
 * Reports a hidden layer that is a native view only while it is hidden. Its views then move to another
 * native view, and a map among them turns black for a moment.
 */
function checkHiddenLayer({ props, children }: NativeView) {
  if (!props.accessibilityElementsHidden || props.collapsable === false) return;
  if ([...descendants(children)].some(({ name }) => name === 'RNCSafeAreaView'))
    reportFaultOnce('a screen flickers when another one covers it');
}

/**
 * Reports map markers with which a tap has a wrong effect. On iOS, MapLibre moves the content of a
 * marker to its position, but leaves an invisible view of the same size in the corner of the map. On
 * Android, it gives a tap to the first of the overlapping markers, but draws the others on top of it,
 * unless its `zIndex` is higher.
 */
function checkMarkers({ name, children }: NativeView) {
  if (name !== 'MLRNMapView') return;
  const markers = children.filter(isMapMarker);
  if (isIos && markers.some(({ props }) => props.pointerEvents !== 'box-none'))
    reportFaultOnce('the top left corner of a map with markers does not react to touches');
  const heights = markers
    .sort((first, second) => getLayer(first) - getLayer(second))
    .map(({ props }) => Number(props.zIndex ?? 0));
  if (!isIos && heights.some((height, index) => height <= Number(heights[index + 1])))
    reportFaultOnce('a tap on a map marker opens the one behind it');
}

let lastChange = 0;

/** Returns the time in milliseconds since the app has last changed its views. */
export const getTimeSinceLastChange = () => Date.now() - lastChange;

function show(root: number, views: NativeView[]) {
  lastChange = Date.now();
  setRootViews(root, [...views]);
  for (const view of descendants(views)) {
    Object.assign(view.props, animatedProps.get(view.tag));
    checkText(view);
    checkHiddenLayer(view);
    checkMarkers(view);
    updateSimulatedTextField(view);
    sendFirstEvents(view);
  }
  updateSheetsFromViews(views);
  blurHiddenTextField();
  setLayoutOutdated();
  reportLayouts();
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

function getBoundingClientRect(view: NativeView): [number, number, number, number] {
  const { x, y, width, height } = getFrameInWindow(view);
  return [x, y, width, height];
}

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
  dispatchCommand(view: NativeView, command: string, parameters: unknown[]) {
    runTextFieldCommand(view, command, parameters);
    runListCommand(view, command, parameters);
  },
  measure(view: NativeView, done: (...place: number[]) => void) {
    const { x, y, width, height } = getFrame(view);
    const inWindow = getFrameInWindow(view);
    done(x, y, width, height, inWindow.x, inWindow.y);
  },
  measureInWindow: (view: NativeView, done: (...place: number[]) => void) =>
    done(...getBoundingClientRect(view)),
  measureLayout(
    view: NativeView,
    ancestor: NativeView,
    _failed: () => void,
    done: (...place: number[]) => void,
  ) {
    const { x, y, width, height } = getFrameInWindow(view);
    const from = getFrameInWindow(ancestor);
    done(x - from.x, y - from.y, width, height);
  },
  getBoundingClientRect,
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
