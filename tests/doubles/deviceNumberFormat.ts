import type { NumberFormat } from '../../src/platform/deviceNumberFormat';
import { hardware } from '../helpers/simulatedPhoneHardware';

export function getDeviceNumberFormat(): NumberFormat {
  const parts = new Intl.NumberFormat(hardware.current.locale).formatToParts(1234567.8);
  const findPart = (partType: string) => parts.find(({ type }) => type === partType)?.value ?? '';
  return { decimal: findPart('decimal'), thousands: findPart('group') };
}
