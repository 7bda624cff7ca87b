import { activityById, activityByKey } from './activities';

it('finds a kind by its id as number or text, and by its key', () => {
  expect(activityById(25)?.route).toBe('MilkingSession');
  expect(activityById('25')).toBe(activityById(25));
  expect(activityByKey('MilkingSession')).toBe(activityById(25));
  expect([activityById(5), activityById(null), activityByKey('ChooseActivity')]).toEqual([
    undefined,
    undefined,
    undefined,
  ]);
});
