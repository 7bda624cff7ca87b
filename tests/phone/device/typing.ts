import { moveKeyboard, reportFocusedField } from '../native/keyboard';
import { isIos } from './phoneState';
import { getTopSheetOrAllViews } from './simulatedSheets';
import { fields, getTextFieldText, isTextField, setText } from './simulatedTextFields';
import { type NativeView, sendEvent } from './viewTree';
import { activeChildren } from './visibleViews';

/** The text field in use. */
let focused: NativeView | undefined;

export function focus(view: NativeView) {
  if (focused?.tag === view.tag) return;
  if (focused) sendBlurEvents(focused);
  focused = view;
  sendEvent(view, 'topFocus', { target: view.tag });
  reportFocusedField(view);
  moveKeyboard(true, view.tag);
}

function sendBlurEvents(view: NativeView) {
  const text = getTextFieldText(view);
  sendEvent(view, 'topEndEditing', { target: view.tag, text });
  sendEvent(view, 'topBlur', { target: view.tag, text });
}

export function blur(view = focused) {
  if (!view || focused?.tag !== view.tag) return;
  focused = undefined;
  sendBlurEvents(view);
  moveKeyboard(false);
}

/**
 * Closes the keyboard when the text field in use has left the screen, or when a sheet covers it, as
 * both systems do.
 */
export function blurHiddenTextField() {
  const isShown = ({ tag }: NativeView) => tag === focused?.tag;
  const isInside = (view: NativeView): boolean =>
    isShown(view) || activeChildren(view).some(isInside);
  if (focused && !getTopSheetOrAllViews().some(isInside)) blur();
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
 * Runs a command of the app, such as `focus`, on a text field. Commands for other views are
 * ignored.
 */
export function runTextFieldCommand(
  view: NativeView,
  command: string,
  [eventCount, text]: unknown[],
) {
  if (!isTextField(view)) return;
  // On a phone, the app receives focus events only after its current JavaScript task has ended.
  if (command === 'focus') setTimeout(() => focus(view));
  else if (command === 'blur') setTimeout(() => blur(view));
  else if (command === 'setTextAndSelection') setText(view, text, eventCount);
}
