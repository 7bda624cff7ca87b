import { formatDistance } from 'date-fns/formatDistance';
import { MINUTE } from './addMinutesToDate';
import { getDateFormatsOfAppLanguage } from './dateFormats';
import { type DateValue, parseDateValue } from './parseDates';

const DAY = 24 * 60 * MINUTE;

/** Returns the time between two dates in words, such as "3 days ago". */
export function timeDifference(a: DateValue, b: DateValue) {
  const then = parseDateValue(a);
  const now = parseDateValue(b);
  // The library function `formatDistance` returns a wrong result if summer time begins or ends
  // between two dates less than a day apart. Adding a day to both dates avoids this.
  const shift = then.getTimezoneOffset() === now.getTimezoneOffset() ? 0 : DAY;
  return formatDistance(then.getTime() + shift, now.getTime() + shift, {
    addSuffix: true,
    locale: getDateFormatsOfAppLanguage().locale,
  });
}
