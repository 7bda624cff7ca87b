import { getLocales } from 'expo-localization';

/** How the device writes numbers: "1,250.5" or "1.250,5". */
export interface NumberFormat {
  decimal: string;
  thousands: string;
}

/** Asked each time, since people change it while the application runs. */
export function deviceNumberFormat(): NumberFormat {
  const [locale] = getLocales();
  return {
    decimal: locale?.decimalSeparator ?? '.',
    thousands: locale?.digitGroupingSeparator ?? ',',
  };
}
