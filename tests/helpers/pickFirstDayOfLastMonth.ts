import { fireEvent, screen } from '@testing-library/react-native';
import { startOfMonth } from 'date-fns/startOfMonth';
import { subMonths } from 'date-fns/subMonths';
import { formatDate_DD_MMMM_YYYY } from '@/utils/formatDates';

/**
 * Selects the first day of last month in a date field and returns it: `await
 * pickFirstDayOfLastMonth(/^Weaning Date/)`
 */
export async function pickFirstDayOfLastMonth(field: RegExp): Promise<Date> {
  const day = startOfMonth(subMonths(new Date(), 1));
  await fireEvent.press(screen.getByRole('button', { name: field }));
  await fireEvent.press(screen.getByRole('button', { name: 'Previous month' }));
  await fireEvent.press(screen.getByRole('radio', { name: formatDate_DD_MMMM_YYYY(day) }));
  return day;
}
