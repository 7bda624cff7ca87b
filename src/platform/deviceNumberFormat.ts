import { getLocales } from 'expo-localization';

/** The characters that the device uses for decimals and thousands, as in "1,250.5" or "1.250,5". */
export interface NumberFormat {
  decimal: string;
  thousands: string;
}

/**
 * Reads the device's number format at each call, because the user can change it while the app runs.
 */
export function getDeviceNumberFormat(): NumberFormat {
  const [locale] = getLocales();
  return {
    decimal: locale?.decimalSeparator ?? '.',
    thousands: locale?.digitGroupingSeparator ?? ',',
  };
}
