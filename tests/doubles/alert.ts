import type { Alert } from '../../src/platform/alert';
import { hardware } from '../helpers/simulatedPhoneHardware';

export const alert: Alert = (title, text, buttons) => {
  const press = (name = buttons.at(-1)?.text) =>
    buttons.find((button) => button.text === name)?.onPress?.();
  hardware.current.alerts.push({ title, text, press });
};
