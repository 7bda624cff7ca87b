import { findActivityKindById, findActivityKindByKey } from './activityKinds';

it('finds a kind by its id as number or text, and by its key', () => {
  expect(findActivityKindById(25)?.route).toBe('MilkingSession');
  expect(findActivityKindById('25')).toBe(findActivityKindById(25));
  expect(findActivityKindByKey('MilkingSession')).toBe(findActivityKindById(25));
  expect([
    findActivityKindById(5),
    findActivityKindById(null),
    findActivityKindByKey('ChooseActivity'),
  ]).toEqual([undefined, undefined, undefined]);
});
