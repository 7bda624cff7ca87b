import { fireEvent, render, screen } from '@testing-library/react-native';
import { advanceTimers } from '../../../tests/helpers/advanceTimers';
import { DateField, DateTimeField } from './DateField';
import { DateRangeField } from './DateRangeField';

beforeEach(() => jest.useFakeTimers({ now: new Date(2026, 2, 14, 23, 50) }));
afterEach(() => jest.useRealTimers());

const press = (name: string | RegExp) => fireEvent.press(screen.getByRole('button', { name }));
const day = (name: string) => screen.getByRole('radio', { name });

it('sets the time of a day to noon, and allows today even if the screen was opened yesterday', async () => {
  const change = jest.fn();
  await render(<DateField label="Date" value={null} onChange={change} />);
  jest.setSystemTime(new Date(2026, 2, 15, 0, 10));
  await press(/Date/);
  expect(day('16 March, 2026')).toBeDisabled();
  await fireEvent.press(day('15 March, 2026'));
  expect(change).toHaveBeenCalledWith(new Date(2026, 2, 15, 12));
});

it('accepts the first and last day of a range in any order, and only both together', async () => {
  const change = jest.fn();
  await render(<DateRangeField label="Period" value={null} onChange={change} />);
  await press(/Period/);
  await fireEvent.press(day('05 March, 2026'));
  expect(screen.getByRole('button', { name: 'Continue' })).toBeDisabled();
  await fireEvent.press(day('01 March, 2026'));
  await press('Continue');
  expect(change).toHaveBeenLastCalledWith(['01 Mar, 2026', '05 Mar, 2026']);
  await advanceTimers(200);

  await press(/Period/);
  await fireEvent.press(day('05 March, 2026'));
  await press('Close');
  expect(change).toHaveBeenCalledTimes(1);
  await advanceTimers(200);

  await press(/Period/);
  expect(day('05 March, 2026')).not.toBeChecked();
  await press('Clear');
  expect(change).toHaveBeenLastCalledWith(null);
});

it.each([
  ['a single day on Sunday, as in the region of the device', DateField, /^Su/],
  ['a range of days on Monday', DateRangeField, /^Mo/],
])('starts the week in the calendar for %s', async (_, Field, weekday) => {
  await render(<Field label="Date" value={null} onChange={jest.fn()} />);
  await press(/Date/);
  const [first] = screen.getAllByText(/^(Su|Mo)/, { includeHiddenElements: true });
  expect(first).toHaveTextContent(weekday);
});

it('accepts times in 24-hour format, and rejects invalid ones', async () => {
  const change = jest.fn();
  await render(<DateTimeField label="Start" value={null} onChange={change} />);
  await press(/Start/);
  for (const hour of ['24', '']) {
    await fireEvent.changeText(screen.getByLabelText('Hour'), hour);
    expect(screen.getByRole('button', { name: 'Confirm' })).toBeDisabled();
    expect(screen.queryAllByText('Must be 23 or less')).toHaveLength(hour ? 1 : 0);
  }
  await fireEvent.changeText(screen.getByLabelText('Hour'), '7');
  await fireEvent.press(day('02 March, 2026'));
  await press('Confirm');
  expect(change).toHaveBeenCalledWith(new Date(2026, 2, 2, 7, 50));
});

it('accepts every time on the last allowed day', async () => {
  const change = jest.fn();
  await render(<DateTimeField label="Start" value={null} onChange={change} allowFuture />);
  await press(/Start/);
  for (let year = 2026; year < 2031; year++) await press('Next year');
  await fireEvent.press(day('14 March, 2031'));
  await fireEvent.changeText(screen.getByLabelText('Minute'), '55');
  await press('Confirm');
  expect(change).toHaveBeenCalledWith(new Date(2031, 2, 14, 23, 55));
});
