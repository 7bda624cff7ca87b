import { clearTimeout, setTimeout } from 'node:timers';
import { getCursor, getFrame, getFrameInWindow, getParent } from '../device/layout';
import { phoneSetup } from '../device/phoneState';
import { descendants, type NativeView, rootViews } from '../device/viewTree';
import { emitDeviceEvent } from './callJavaScript';
import { sendWorkletEvent } from './workletEvents';

const { width, height: screenHeight, keyboardHeight } = phoneSetup.screen;

const FRAMES = 5;
/** Animations run at ten times their normal speed. */
const FRAME_MS = 5;
const DURATION_MS = 250;

let height = 0;
let frameTimer: NodeJS.Timeout | undefined;

export const isKeyboardMoving = () => frameTimer !== undefined;

/** Height of the part of the screen that the keyboard covers. */
export const getKeyboardHeight = () => height;

/** Sends an event to the app's JavaScript and animations, as react-native-keyboard-controller does. */
function sendKeyboardEvent(name: string, payload: object) {
  const provider = [...descendants(rootViews())].findLast(
    (view) => view.name === 'KeyboardControllerView',
  );
  if (provider) sendWorkletEvent(provider.tag, name, payload);
}

/** Sends an event in the names that React Native and the keyboard library use. */
function emit(name: string) {
  const event = {
    duration: DURATION_MS,
    easing: 'keyboard',
    endCoordinates: {
      screenX: 0,
      screenY: screenHeight - keyboardHeight,
      width,
      height: keyboardHeight,
    },
  };
  emitDeviceEvent(name, event);
  emitDeviceEvent(`KeyboardController::${name}`, event);
}

/** Tells the app where the text field in use is, and where its cursor is. */
export function reportFocusedField(field: NativeView) {
  const { x: absoluteX, y: absoluteY } = getFrameInWindow(field);
  let list = getParent(field);
  while (list && list.name !== 'RCTScrollView') list = getParent(list);
  sendKeyboardEvent('onFocusedInputLayoutChanged', {
    target: field.tag,
    parentScrollViewTarget: list?.tag ?? -1,
    layout: { ...getFrame(field), absoluteX, absoluteY },
  });
  const cursor = { ...getCursor(field), position: 0 };
  sendKeyboardEvent('onFocusedInputSelectionChanged', {
    target: field.tag,
    selection: { start: cursor, end: cursor },
  });
}

/**
 * Opens or closes the keyboard with an animation. `field` is the number (`tag`) of the text field in
 * use. If the user moves to another field, the keyboard stays where it is.
 */
export function moveKeyboard(isOpening: boolean, field = -1) {
  clearTimeout(frameTimer);
  const start = height;
  const end = isOpening ? keyboardHeight : 0;
  const send = (event: string, newHeight: number) =>
    sendKeyboardEvent(`onKeyboardMove${event}`, {
      height: newHeight,
      progress: newHeight / keyboardHeight,
      duration: DURATION_MS,
      target: field,
    });
  emit(isOpening ? 'keyboardWillShow' : 'keyboardWillHide');
  send('Start', end);
  const move = (frame: number) => {
    if (start !== end) {
      height = start + ((end - start) * frame) / FRAMES;
      send('', height);
    }
    if (frame < FRAMES && start !== end) {
      frameTimer = setTimeout(() => move(frame + 1), FRAME_MS);
      return;
    }
    send('End', height);
    emit(isOpening ? 'keyboardDidShow' : 'keyboardDidHide');
    // The app may scroll now.
    frameTimer = setTimeout(() => {
      frameTimer = undefined;
    }, 4 * FRAME_MS);
  };
  frameTimer = setTimeout(() => move(1), FRAME_MS);
}
