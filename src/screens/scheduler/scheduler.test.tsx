import { act, fireEvent, screen, within } from '@testing-library/react-native';
import { addTask } from '@/core/tasks/storedTasks';
import { database } from '@/database/database';
import { renderScreen } from '../../../tests/helpers/renderScreen';
import { setTimeZone } from '../../../tests/helpers/timeZones';
import { SchedulerScreen } from './SchedulerScreen';

const press = (name: string | RegExp) => fireEvent.press(screen.getByRole('button', { name }));
const view = async (from: string, to: string) => {
  await press(from);
  await fireEvent.press(screen.getByRole('radio', { name: to }));
};

/**
 * Returns a time on Saturday, 28 February 2026. In another time zone, the last hour of this day
 * belongs to another week and another month.
 */
const saturday = (hour: number, minute = 0) => new Date(2026, 1, 28, hour, minute);
const plan = (name: string, dueDate: Date) =>
  addTask({
    name,
    description: '',
    taskTypeId: 23,
    dueDate,
    remindMeDate: dueDate,
    durationId: 1601,
    links: [],
  });

beforeEach(async () => {
  await database.open();
  await database.clear();
});
afterEach(() => {
  jest.useRealTimers();
  setTimeZone();
});

test.each(['America/Chicago', 'Europe/Berlin', 'Pacific/Auckland'])(
  'a task at 23:30 appears on its own day in every view in %s',
  async (zone) => {
    setTimeZone(zone);
    jest.useFakeTimers({ now: saturday(9), advanceTimers: true });
    await plan('Calving watch', saturday(23, 30));
    await plan('Milk truck', new Date(2026, 2, 1, 0, 15));
    await renderScreen(SchedulerScreen);
    const task = () => screen.findByRole('button', { name: 'Calving watch, 23:30' });
    const truckAlone = async () => {
      await screen.findByRole('button', { name: 'Milk truck, 00:15' });
      expect(screen.queryByText('Calving watch')).toBeNull();
    };

    await task();
    await press('Next');
    expect(screen.getByText('MAR 2026')).toBeOnTheScreen();
    await truckAlone();
    await press('Today');
    await press('Sat 28 Feb, 2026');
    await task();
    expect(screen.queryByText('Milk truck')).toBeNull();
    await press('Next');
    await truckAlone();
    await press('Previous');
    await view('Day', 'Month');
    await task();
    expect(screen.getByText('FEB 2026')).toBeOnTheScreen();
  },
);

test.each([
  ['the current month for the current week', 2, 'JAN 2026', []],
  ['the month of the first day for any other week', 9, 'DEC 2025', ['Previous']],
])('the title is %s', async (_, today, title, buttons) => {
  jest.useFakeTimers({ now: new Date(2026, 0, today, 9), advanceTimers: true });
  await renderScreen(SchedulerScreen);
  for (const button of buttons) await press(button);
  // The first week of January begins on 28 December.
  expect(screen.getByText(title)).toBeOnTheScreen();
});

test('a calendar that stays open shows the new day after midnight', async () => {
  jest.useFakeTimers({ now: new Date(2026, 11, 31, 23, 59), advanceTimers: true });
  await renderScreen(SchedulerScreen);
  const findToday = () => {
    const [today] = screen.container.queryAll(({ props }) => props['aria-current'] === 'date');
    return today?.props.accessibilityLabel;
  };
  expect([screen.getByRole('status').children, findToday()]).toEqual([
    ['DEC 2026'],
    'Thu 31 Dec, 2026',
  ]);
  await act(async () => jest.advanceTimersByTime(60_000));
  expect([screen.getByRole('status').children, findToday()]).toEqual([
    ['JAN 2027'],
    'Fri 1 Jan, 2027',
  ]);
});

test('a day shows two tasks and lists all of them, earliest first', async () => {
  jest.useFakeTimers({ now: saturday(9), advanceTimers: true });
  for (const hour of [15, 7, 11, 9]) await plan(`At ${hour}`, saturday(hour));
  await renderScreen(SchedulerScreen);
  await view('Week', 'Month');
  await fireEvent.press(await screen.findByRole('button', { name: '2 More' }));
  const sheet = within(await screen.findByLabelText('28 February, 2026'));
  expect(sheet.getAllByText(/^At /).map(({ props }) => props.children)).toEqual([
    'At 7',
    'At 9',
    'At 11',
    'At 15',
  ]);
  await fireEvent.press(sheet.getByText('At 11'));
  expect(await screen.findByText(/^The screen /)).toBeOnTheScreen();
});
