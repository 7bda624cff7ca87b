import { getLocales } from 'expo-localization';

/** The device's decimal and thousands separators, as in "1,250.5" or "1.250,5". */
export interface NumberFormat {
  decimal: string;
  thousands: string;
}

/**
 * Reads the device's settings at each call, because the user can change them while the app runs.
 */
export function deviceNumberFormat(): NumberFormat {
  const [locale] = getLocales();
  return {
    decimal: locale?.decimalSeparator ?? '.',
    thousands: locale?.digitGroupingSeparator ?? ',',
  };
}
