import { runInThisContext } from 'node:vm';
import { getCurrentAlert } from '../native/alerts';
import { callJavaScript, emitDeviceEvent } from '../native/callJavaScript';
import { setOnline } from '../native/connectionState';
import { getKeyboardHeight, isKeyboardMoving } from '../native/keyboard';
import { tapStatusBar } from '../native/statusBar';
import { getTimeSinceLastChange } from './fabricRenderer';
import { findLayoutFaults } from './layoutFaults';
import { isIos, reportFault, state, writeToPhoneLog } from './phoneState';
import { drawScreen } from './picture';
import { keepFieldInLists } from './scrolling';
import { getTopSheetOrAllViews, isSheet } from './simulatedSheets';
import { getTextFieldText, isTextField } from './simulatedTextFields';
import {
  createTouchEvent,
  findMapBehind,
  findTouch,
  findTouchWithoutScrolling,
  isCursorInSight,
  type Touch,
} from './touches';
import { blur, focus, pressKey } from './typing';
import {
  descendants,
  getTextInView,
  isTextView,
  type NativeView,
  rootViews,
  sendEvent,
} from './viewTree';
import {
  findMarkerAround,
  getAccessibilityRole,
  getScreenReaderLabel,
  isDisabled,
  screenAsText,
  visibleViews,
} from './visibleViews';

/**
 * Text to find on the screen. A string must be equal to the whole text, a RegExp can match a part
 * of it.
 */
export type TextMatch = string | RegExp;

const matches = (match: TextMatch, text: unknown) =>
  typeof text === 'string' && (typeof match === 'string' ? match === text : match.test(text));

const TIMEOUT_MS = 60_000;
const POLL_INTERVAL_MS = 15;
/** Time in milliseconds after which a text field in use must be visible. */
const SCROLL_MS = 1000;

const pause = (ms: number) => new Promise<void>((resolve) => setTimeout(resolve, ms));

async function waitFor<Found>(description: string, find: () => Found | undefined): Promise<Found> {
  for (const end = Date.now() + TIMEOUT_MS; Date.now() < end; await pause(POLL_INTERVAL_MS)) {
    const found = find();
    if (found !== undefined) return found;
  }
  throw new Error(`${description} did not appear. The screen shows:\n${screenAsText()}`);
}

const findButtons = (text: TextMatch) =>
  visibleViews().filter(
    (view) =>
      (view.props.onClick || view.props.accessible) &&
      !isDisabled(view) &&
      matches(text, getScreenReaderLabel(view)),
  );

const findField = (label: TextMatch) =>
  visibleViews().findLast(
    (view) =>
      isTextField(view) &&
      view.props.editable !== false &&
      matches(label, view.props.accessibilityLabel ?? view.props.placeholder),
  );

/** A screen stands still if the app has not changed it for this time in milliseconds. */
const STILL_MS = 120;

/** Time in milliseconds that a person needs between two taps on different buttons. */
const TIME_BETWEEN_TAPS = 350;
let lastTapTime = 0;

/** Taps a view and returns whether the view was still on the screen at the end of the touch. */
async function tap(view: NativeView, finger: Touch): Promise<boolean> {
  lastTapTime = Math.max(Date.now(), lastTapTime + TIME_BETWEEN_TAPS);
  const event = createTouchEvent(finger, lastTapTime);
  sendEvent(finger.target, 'topTouchStart', event);
  await pause(0);
  const isStillVisible = visibleViews().some(({ tag }) => tag === view.tag);
  sendEvent(finger.target, 'topTouchEnd', { ...event, touches: [], targetTouches: [] });
  const map = findMapBehind(finger);
  if (map) sendEvent(map, 'topPress', { lngLat: [0, 0], point: [finger.x, finger.y] });
  return isStillVisible;
}

/**
 * Returns a function that presses the button with this text, if a finger can reach the button. While
 * an alert is open, finds only the buttons of the alert. Closes the keyboard if it covers the button.
 */
function findPress(text: TextMatch): (() => Promise<boolean>) | undefined {
  // Nobody taps while the keyboard moves the buttons.
  if (isKeyboardMoving()) return undefined;
  const alert = getCurrentAlert();
  if (alert) return alert.buttons.find(({ name }) => matches(text, name))?.press;
  const buttons = findButtons(text).reverse();
  for (const view of buttons) {
    const marker = findMarkerAround(view);
    if (marker)
      return async () => {
        sendEvent(marker, 'topPress', { id: marker.props.id, lngLat: marker.props.lngLat });
        return true;
      };
    const finger = findTouch(view);
    if (finger) return () => tap(view, finger);
  }
  if (buttons.length > 0) blur();
  return undefined;
}

const hasText = (text: TextMatch) => (view: NativeView) =>
  isTextView(view) && matches(text, getTextInView(view));

let rootTag = 1;

/** Shows the app in a new window. */
export function showApp() {
  rootTag += 10;
  const parameters = { rootTag, initialProps: {}, fabric: true };
  callJavaScript('AppRegistry', 'runApplication', 'main', parameters, 1);
}

/** States in events of React Native Gesture Handler. */
const [UNDETERMINED, BEGAN, ACTIVE] = [0, 2, 4];

/** Actions of a user. Each waits until its button, field or text is on the screen. */
export const userActions = {
  async tap(text: TextMatch) {
    for (let isPressed = false; !isPressed; ) {
      const press = await waitFor(`A button "${text}" within reach`, () => findPress(text));
      isPressed = await press();
      if (!isPressed) writeToPhoneLog(`· "${text}" disappeared during the tap`);
    }
  },
  /**
   * Opens a field's list and selects options. Closes a list with multiple selection by its "OK"
   * button.
   */
  async pick(label: string, ...names: TextMatch[]) {
    const opener = new RegExp(`^${label}, `);
    for (const text of [opener, ...names]) await userActions.tap(text);
    await waitFor('The closed list', () => findPress(opener) ?? findPress(/^OK/));
    if (findPress(/^OK/)) await userActions.tap(/^OK/);
  },
  /** Replaces the text of a field key by key. */
  async type(label: TextMatch, text: string) {
    const view = await waitFor(`A field "${label}" within reach`, () => {
      const field = isKeyboardMoving() ? undefined : findField(label);
      if (!field || findTouch(field)) return field;
      blur();
      return undefined;
    });
    // The animations learn about a new sheet within a frame, long before a person can tap its fields.
    await pause(0);
    focus(view);
    await waitFor('The keyboard', () => !isKeyboardMoving() || undefined);
    if (!isIos) keepFieldInLists(view);
    // The app may still be scrolling to the field.
    for (const end = Date.now() + SCROLL_MS; !isCursorInSight(view) && Date.now() < end; )
      await pause(POLL_INTERVAL_MS);
    if (!isCursorInSight(view)) reportFault(`the text field "${label}" is covered while in use`);
    const before = Array.from(getTextFieldText(view), () => 'Backspace');
    for (const key of [...before, ...text]) {
      await pause(0);
      pressKey(view, key);
    }
    await pause(0);
  },
  waitForText: (text: TextMatch) =>
    waitFor(`"${text}"`, () => visibleViews().find(hasText(text)) && true),
  /** Waits until the user sees a text without scrolling. */
  waitForTextInSight: (text: TextMatch) =>
    waitFor(`"${text}" in sight`, () => {
      const isInSight = (view: NativeView) =>
        hasText(text)(view) && findTouchWithoutScrolling(view);
      return visibleViews().some(isInSight) || undefined;
    }),
  /** Waits until no loading indicator is visible. */
  waitForLoading: () =>
    waitFor('The loaded screen', () =>
      visibleViews().some((view) => getAccessibilityRole(view) === 'progressbar')
        ? undefined
        : true,
    ),
  /** Waits until the screen has loaded and stands still. */
  async waitForStillScreen() {
    await userActions.waitForLoading();
    await waitFor('A still screen', () => getTimeSinceLastChange() > STILL_MS || undefined);
  },
  readScreen: async () => screenAsText(),
  /** Returns the screen as a web page. */
  drawScreen: async () => drawScreen(),
  /** Returns what is wrong with the texts and buttons of the current screen or sheet. */
  findLayoutFaults: async () => findLayoutFaults(),
  /** Returns the properties of a native view, such as the camera of a map, as JSON. */
  propsOf: async (name: string) =>
    JSON.stringify(visibleViews().find((view) => view.name === name)?.props ?? null),
  /** Taps a map at this longitude and latitude. */
  async tapMap(...lngLat: [number, number]) {
    const map = await waitFor('A map that the keyboard does not cover', () =>
      getKeyboardHeight() > 0
        ? undefined
        : visibleViews().find(({ name }) => name === 'MLRNMapView'),
    );
    sendEvent(map, 'topPress', { lngLat, point: [0, 0] });
  },
  /**
   * Swipes quickly to the right and a little downwards, from the middle of the screen. Since iOS 26,
   * this closes the screen, unless its navigator switches that off. On Android, a list takes the finger
   * from the app's JavaScript, unless a native gesture handler takes it first.
   */
  async swipeRight() {
    const screen = visibleViews().find(({ name }) => name === 'RNSScreen');
    if (isIos && screen && screen.props.fullScreenSwipeEnabled !== 'false')
      return sendEvent(screen, 'topDismissed', { dismissCount: 1 });
    const list = await waitFor('A list', () =>
      visibleViews().findLast(({ name }) => name === 'RCTScrollView'),
    );
    const gestureHandler = visibleViews().find(
      ({ name, children }) =>
        name === 'RNGestureHandlerDetector' &&
        [...descendants(children)].some(({ tag }) => tag === list.tag),
    );
    if (isIos && gestureHandler) {
      const [handlerTag] = gestureHandler.props.handlerTags as number[];
      const send = (oldState: number, state: number, x: number) => {
        const data = { handlerTag, oldState, state, handlerData: { x } };
        sendEvent(gestureHandler, 'topGestureHandlerStateChange', data);
      };
      send(UNDETERMINED, BEGAN, 200);
      return send(BEGAN, ACTIVE, 231);
    }
    const move = async (event: string, distance: number) => {
      const isOver = event !== 'topTouchStart' && event !== 'topTouchMove';
      const touch = createTouchEvent({ target: list, x: 200 + distance, y: 300 + distance / 4 });
      sendEvent(list, event, isOver ? { ...touch, touches: [], targetTouches: [] } : touch);
      await pause(0);
    };
    await move('topTouchStart', 0);
    await move('topTouchMove', 30);
    if (!isIos && !gestureHandler) return move('topTouchCancel', 40);
    await move('topTouchMove', 120);
    await move('topTouchEnd', 120);
  },
  /**
   * Swipes from the left edge of an iPhone, which closes the screen, unless the app has switched this
   * gesture off. If the app prevents the closing, the screen springs back, and the app is told about
   * it.
   */
  async swipeFromEdge() {
    const screen = visibleViews().find(({ name }) => name === 'RNSScreen');
    if (screen?.props.gestureEnabled === false) return;
    const event = screen?.props.preventNativeDismiss ? 'topNativeDismissCancelled' : 'topDismissed';
    if (screen) sendEvent(screen, event, { dismissCount: 1 });
  },
  /** Returns the number of screens in all navigation stacks. */
  countScreens: async () =>
    [...descendants(rootViews())].filter(({ name }) => name === 'RNSScreen').length,
  /** Presses Android's back button. If a sheet is open, only the sheet receives the event. */
  async back() {
    const [front] = getTopSheetOrAllViews();
    if (front && isSheet(front)) sendEvent(front, 'topRequestClose');
    else emitDeviceEvent('hardwareBackPress');
  },
  tapStatusBar: async () => tapStatusBar(),
  setOnline: async (online: boolean) => setOnline(online),
  /** Leaves the app for another one, or returns to it. */
  async setInBackground(isInBackground: boolean) {
    state.isInBackground = isInBackground;
    emitDeviceEvent('appStateDidChange', { app_state: isInBackground ? 'background' : 'active' });
  },
  /**
   * Locks the phone for this time in milliseconds. As on Android, the app's timers do not count this
   * time.
   */
  async sleep(milliseconds: number) {
    await userActions.setInBackground(true);
    const now = () => clock.now() + milliseconds;
    const clock = Date;
    globalThis.Date = new Proxy(clock, {
      construct: (_, values) => Reflect.construct(clock, values.length > 0 ? values : [now()]),
      get: (_, name) => (name === 'now' ? now : Reflect.get(clock, name)),
    });
    await userActions.setInBackground(false);
  },
  /**
   * Changes the size of the phone's text. Android then shows the app in a new window and removes the
   * old one late, while the app's JavaScript keeps running.
   */
  async changeTextSize() {
    const oldRoot = rootTag;
    showApp();
    await waitFor('The new window', () =>
      [...descendants(rootViews())].find(
        ({ root, name }) => root === rootTag && name === 'RNSScreen',
      ),
    );
    runInThisContext('RN$stopSurface')(oldRoot);
  },
  /** Changes the phone's state, such as its location or the locked secure store. */
  changeState: async (changes: Partial<typeof state>) => void Object.assign(state, changes),
  /** Runs a function inside the app. `source` is its source code. */
  evaluate: async (source: string, parameter: unknown) =>
    runInThisContext(`(${source})`)(parameter),
};

export type UserActions = typeof userActions;
