import { emitDeviceEvent } from '../native/javaScriptCalls';
import { sendEvent, type View } from './viewTree';

/** What stands in a field, and how often a key has changed it. */
interface Field {
  text: string;
  events: number;
  /** What React Native wanted last. */
  wanted: unknown;
}

const fields = new Map<number, Field>();
let focused: View | undefined;

export const isTextField = ({ name }: View) => /TextInput/.test(name) && !/Accessory/.test(name);

export const fieldText = ({ tag }: View) => fields.get(tag)?.text ?? '';

/** A key that came later counts more than what the application wants to write for an earlier one. */
function write({ tag }: View, text: unknown, events: unknown) {
  const field = fields.get(tag);
  if (field && typeof text === 'string' && Number(events) >= field.events) field.text = text;
}

export function updateField(view: View) {
  if (!isTextField(view)) return;
  const { text, mostRecentEventCount = 0 } = view.props;
  const field = fields.get(view.tag);
  if (!field) fields.set(view.tag, { text: String(text ?? ''), events: 0, wanted: text });
  else if (field.wanted !== text) {
    field.wanted = text;
    write(view, text, mostRecentEventCount);
  }
}

const KEYBOARD = {
  duration: 250,
  easing: 'keyboard',
  endCoordinates: { screenX: 0, screenY: 508, width: 390, height: 336 },
};

export function focus(view: View) {
  if (focused?.tag === view.tag) return;
  const open = focused !== undefined;
  if (focused) leave(focused);
  focused = view;
  sendEvent(view, 'topFocus', { target: view.tag });
  if (!open)
    for (const event of ['keyboardWillShow', 'keyboardDidShow']) emitDeviceEvent(event, KEYBOARD);
}

function leave(view: View) {
  const text = fieldText(view);
  sendEvent(view, 'topEndEditing', { target: view.tag, text });
  sendEvent(view, 'topBlur', { target: view.tag, text });
}

export function blur(view = focused) {
  if (!view || focused?.tag !== view.tag) return;
  focused = undefined;
  leave(view);
  for (const event of ['keyboardWillHide', 'keyboardDidHide']) emitDeviceEvent(event, KEYBOARD);
}

/** One key, or none when the field takes no more. */
export function pressKey(view: View, key: string) {
  const field = fields.get(view.tag);
  if (!field) throw new Error('Nobody has shown this field yet');
  const text = key === 'Backspace' ? field.text.slice(0, -1) : field.text + key;
  sendEvent(view, 'topKeyPress', { target: view.tag, key });
  if (text.length > Number(view.props.maxLength ?? Number.POSITIVE_INFINITY)) return;
  field.text = text;
  field.events += 1;
  sendEvent(view, 'topChange', { target: view.tag, text, eventCount: field.events });
}

/** What the application asks of a field; other views have nothing here that could obey. */
export function runCommand(view: View, command: string, [events, text]: unknown[]) {
  if (!isTextField(view)) return;
  // Whoever asks doesn't expect an answer before the next task.
  if (command === 'focus') setTimeout(() => focus(view));
  else if (command === 'blur') setTimeout(() => blur(view));
  else if (command === 'setTextAndSelection') write(view, text, events);
}
