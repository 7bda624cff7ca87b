import type { NumberFormat } from '../../src/platform/numberFormat';
import { hardware } from '../helpers/hardware';

export function deviceNumberFormat(): NumberFormat {
  const parts = new Intl.NumberFormat(hardware.current.locale).formatToParts(1234567.8);
  const sign = (wanted: string) => parts.find(({ type }) => type === wanted)?.value ?? '';
  return { decimal: sign('decimal'), thousands: sign('group') };
}
