import type { NumberSigns } from '../../src/platform/numberSigns';
import { hardware } from '../hardware';

export function numberSigns(): NumberSigns {
  const parts = new Intl.NumberFormat(hardware.current.locale).formatToParts(1234567.8);
  const sign = (wanted: string) => parts.find(({ type }) => type === wanted)?.value ?? '';
  return { decimal: sign('decimal'), thousands: sign('group') };
}
