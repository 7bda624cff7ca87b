import { t } from '@/localization/i18n';
import { addCalvingPriorities } from './sortByCalvingPriority';

afterEach(() => jest.useRealTimers());

test('cows are sorted by calving date, and within a day by newest record', () => {
  jest.useFakeTimers({ now: new Date(2026, 0, 20, 15) });
  const due = (id: number, year: number, month: number, day: number) => ({
    id,
    dueDate: new Date(year, month - 1, day),
    created_at: id,
  });
  const cows = [
    due(1, 2026, 3, 20),
    due(2, 2026, 3, 19),
    due(3, 2026, 1, 20),
    due(4, 2026, 1, 19),
    due(5, 2026, 2, 19),
    { id: 6, dueDate: 'soon', created_at: 6 },
    due(7, 2027, 1, 1),
    due(8, 2026, 1, 20),
    { ...due(9, 2026, 2, 18), expectedCalvingDate: new Date(2026, 0, 25) },
  ];
  expect(addCalvingPriorities(cows, t).map(({ id, priority }) => [id, priority])).toEqual([
    [6, 'Critical Priority'],
    [4, 'Critical Priority'],
    [8, 'High Priority'],
    [3, 'High Priority'],
    [9, 'High Priority'],
    [5, 'High Priority'],
    [2, 'Medium Priority'],
    [1, 'Low Priority'],
    [7, 'Low Priority'],
  ]);
});
