import type { NativeView } from './viewTree';

/** State of a native text field. */
interface Field {
  text: string;
  /** How often the user has changed the text with the keyboard. */
  eventCount: number;
  /** Last text that the app has set with the property `text`. */
  textProp: unknown;
}

/** All text fields of the app by their numbers (`tag`). */
export const fields = new Map<number, Field>();

export const isTextField = ({ name }: NativeView) =>
  /TextInput/.test(name) && !/Accessory/.test(name);

export const getTextFieldText = ({ tag }: NativeView) => fields.get(tag)?.text ?? '';

/**
 * Sets the text that the app requests, unless the user has typed something that the app had not
 * received yet. `eventCount` is the number of the user's changes that the app had received.
 */
export function setText({ tag }: NativeView, text: unknown, eventCount: unknown) {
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
