import { activityById, activityByKey } from './activities';

it('knows a kind by its id, by the text of its id and by its key', () => {
  expect(activityById(25)?.route).toBe('MilkingSession');
  expect(activityById('25')).toBe(activityById(25));
  expect(activityByKey('MilkingSession')).toBe(activityById(25));
  expect([activityById(5), activityById(null), activityByKey('ChooseActivity')]).toEqual([
    undefined,
    undefined,
    undefined,
  ]);
});
