import { state } from '../device/phoneState';

/** An alert of the operating system. While it is open, the user can press only its buttons. */
interface SystemAlert {
  text: string;
  buttons: { name: string; press(): Promise<boolean> }[];
  /** Called if Android replaces the alert with another one. */
  onReplaced?: () => void;
}

const openAlerts: SystemAlert[] = [];

export const getCurrentAlert = () => openAlerts[0];

function showAlert(
  title = '',
  message = '',
  buttons: [name: string | undefined, onPress: () => void][],
  onReplaced?: () => void,
) {
  const alert: SystemAlert = { text: `${title}\n${message}`, buttons: [], onReplaced };
  for (const [name, onPress] of buttons) {
    if (!name) continue;
    const press = async () => {
      openAlerts.splice(openAlerts.indexOf(alert), 1);
      onPress();
      return true;
    };
    alert.buttons.push({ name, press });
  }
  openAlerts.push(alert);
}

interface AlertText {
  title?: string;
  message?: string;
}

const BUTTON_CLICKED = 'buttonClicked';
const DISMISSED = 'dismissed';
const BUTTON_IDS = { buttonPositive: -1, buttonNegative: -2, buttonNeutral: -3 };

export const alertModules = {
  AlertManager: {
    alertWithArgs: (
      { title, message, buttons }: AlertText & { buttons: Record<string, string>[] },
      done: (button: string) => void,
    ) =>
      showAlert(
        title,
        message,
        buttons.flatMap(Object.entries<string>).map(([id, name]) => [name, () => done(id)]),
      ),
  },
  DialogManagerAndroid: {
    getConstants: () => ({ buttonClicked: BUTTON_CLICKED, dismissed: DISMISSED, ...BUTTON_IDS }),
    showAlert: (
      { title, message, ...names }: AlertText & Partial<Record<keyof typeof BUTTON_IDS, string>>,
      _failed: () => void,
      done: (event: string, button: number) => void,
    ) => {
      // React Native never shows an alert that an app in the background has requested, and closes
      // the open alert before it shows another one.
      if (state.isInBackground) return;
      for (const { onReplaced } of openAlerts.splice(0)) onReplaced?.();
      showAlert(
        title,
        message,
        Object.entries(BUTTON_IDS).map(([buttonName, id]) => [
          names[buttonName as keyof typeof BUTTON_IDS],
          () => done(BUTTON_CLICKED, id),
        ]),
        () => done(DISMISSED, 0),
      );
    },
  },
};
