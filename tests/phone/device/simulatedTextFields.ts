import { emitDeviceEvent } from '../native/callJavaScript';
import { isIos, reportFault } from './phoneState';
import { descendants, type NativeView, rootViews, sendEvent } from './viewTree';

/** State of a native text field. */
interface Field {
  text: string;
  /** How often the user has changed the text with the keyboard. */
  eventCount: number;
  /** Last text that the app has set with the property `text`. */
  textProp: unknown;
}

const fields = new Map<number, Field>();
let focused: NativeView | undefined;

export const isTextField = ({ name }: NativeView) =>
  /TextInput/.test(name) && !/Accessory/.test(name);

export const getTextFieldText = ({ tag }: NativeView) => fields.get(tag)?.text ?? '';

/**
 * Sets the text that the app requests, unless the user has typed something that the app had not
 * received yet. `eventCount` is the number of the user's changes that the app had received.
 */
function setText({ tag }: NativeView, text: unknown, eventCount: unknown) {
  const field = fields.get(tag);
  if (field && typeof text === 'string' && Number(eventCount) >= field.eventCount)
    field.text = text;
}

export function updateSimulatedTextField(view: NativeView) {
  if (!isTextField(view)) return;
  const { text, mostRecentEventCount = 0 } = view.props;
  const field = fields.get(view.tag);
  if (!field) fields.set(view.tag, { text: String(text ?? ''), eventCount: 0, textProp: text });
  else if (field.textProp !== text) {
    field.textProp = text;
    setText(view, text, mostRecentEventCount);
  }
}

const KEYBOARD = {
  duration: 250,
  easing: 'keyboard',
  endCoordinates: { screenX: 0, screenY: 508, width: 390, height: 336 },
};
/** Time in which the keyboard disappears. Animations run at ten times their normal speed. */
const KEYBOARD_ANIMATION_MS = 25;

let isKeyboardClosing = false;

export const isKeyboardOpen = () => focused !== undefined;

/** Sends an event of the keyboard in the names that React Native and the keyboard library use. */
function emitKeyboardEvent(name: string) {
  emitDeviceEvent(name, KEYBOARD);
  emitDeviceEvent(`KeyboardController::${name}`, KEYBOARD);
}

export function focus(view: NativeView) {
  if (focused?.tag === view.tag) return;
  const wasKeyboardOpen = focused !== undefined;
  if (focused) sendBlurEvents(focused);
  focused = view;
  sendEvent(view, 'topFocus', { target: view.tag });
  isKeyboardClosing = false;
  if (!wasKeyboardOpen)
    for (const event of ['WillShow', 'DidShow']) emitKeyboardEvent(`keyboard${event}`);
}

export const getFocusedField = () => focused;

function sendBlurEvents(view: NativeView) {
  const text = getTextFieldText(view);
  sendEvent(view, 'topEndEditing', { target: view.tag, text });
  sendEvent(view, 'topBlur', { target: view.tag, text });
}

export function blur(view = focused) {
  if (!view || focused?.tag !== view.tag) return;
  focused = undefined;
  sendBlurEvents(view);
  isKeyboardClosing = true;
  emitKeyboardEvent('keyboardWillHide');
  setTimeout(() => {
    if (!isKeyboardClosing) return;
    isKeyboardClosing = false;
    emitKeyboardEvent('keyboardDidHide');
  }, KEYBOARD_ANIMATION_MS);
}

/** An iPhone types a curly apostrophe, except in a hidden password and with the ASCII keyboard. */
const hasSmartPunctuation = ({ props }: NativeView) =>
  isIos && !props.secureTextEntry && props.keyboardType !== 'ascii-capable';

/** The keys of the keyboards for numbers. */
const keysOfNumberPads: Record<string, RegExp | undefined> = {
  'number-pad': /^(\d|Backspace|\n)$/,
  'decimal-pad': /^(\d|[.,]|Backspace|\n)$/,
};

/**
 * Types one key, which has no effect if the text has reached `maxLength`. The return key ("\n")
 * starts a new line only if the field's `submitBehavior` allows it.
 */
export function pressKey(view: NativeView, pressedKey: string) {
  const { submitBehavior, keyboardType } = view.props;
  if (keysOfNumberPads[String(keyboardType)]?.test(pressedKey) === false)
    throw new Error(`The ${keyboardType} has no key "${pressedKey}"`);
  if (pressedKey === '\n' && submitBehavior !== 'newline') {
    sendEvent(view, 'topSubmitEditing', { target: view.tag, text: getTextFieldText(view) });
    if (submitBehavior === 'blurAndSubmit') blur(view);
    return;
  }
  const key = pressedKey === "'" && hasSmartPunctuation(view) ? '’' : pressedKey;
  const field = fields.get(view.tag);
  if (!field) throw new Error('This text field is not on the screen');
  const text = key === 'Backspace' ? field.text.slice(0, -1) : field.text + key;
  sendEvent(view, 'topKeyPress', { target: view.tag, key });
  if (text.length > Number(view.props.maxLength ?? Number.POSITIVE_INFINITY)) return;
  field.text = text;
  field.eventCount += 1;
  sendEvent(view, 'topChange', { target: view.tag, text, eventCount: field.eventCount });
}

/**
 * Reports that a form scrolls while the keyboard is closing. The form's scroll area moves with the
 * keyboard at this time, so it ignores the command.
 */
function checkScrolling({ tag }: NativeView, command: string) {
  if (!isKeyboardClosing || !command.startsWith('scrollTo')) return;
  for (const { name, children } of descendants(rootViews()))
    if (name === 'ClippingScrollViewDecoratorView' && children.some((child) => child.tag === tag))
      reportFault('a form does not scroll, because the keyboard is still closing');
}

/**
 * Runs a command of the app, such as `focus`, on a text field. Commands for other views are
 * ignored.
 */
export function runTextFieldCommand(
  view: NativeView,
  command: string,
  [eventCount, text]: unknown[],
) {
  if (!isTextField(view)) return void setTimeout(() => checkScrolling(view, command));
  // On a phone, the app receives focus events only after its current JavaScript task has ended.
  if (command === 'focus') setTimeout(() => focus(view));
  else if (command === 'blur') setTimeout(() => blur(view));
  else if (command === 'setTextAndSelection') setText(view, text, eventCount);
}
