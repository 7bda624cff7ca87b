interface AlertButton {
  text: string;
  onPress?: () => void;
}

/**
 * Shows a message in a dialog of the phone or browser, with one or two buttons. The last button
 * confirms.
 */
export type Alert = (title: string, text: string, buttons: AlertButton[]) => void;

export const alert: Alert = (title, text, buttons) => {
  const confirm = buttons.at(-1);
  const cancel = buttons.length > 1 ? buttons[0] : undefined;
  const message = `${title}\n\n${text}`;
  if (!cancel) window.alert(message);
  const confirmed = cancel ? window.confirm(message) : true;
  (confirmed ? confirm : cancel)?.onPress?.();
};
