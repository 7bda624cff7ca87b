import { deepEqualObjects } from './objectsAndLists';

const form = () => ({ NAME: 'A-104', DATE: new Date(0), GROUPS: [{ id: 1 }], NOTES: undefined });

it('detects every change of a form', () => {
  expect(deepEqualObjects(form(), form())).toBe(true);
  for (const change of [
    { NAME: 'A-105' },
    { DATE: new Date(1) },
    { DATE: null },
    { GROUPS: [{ id: 2 }] },
    { GROUPS: [] },
    { NEW: undefined },
  ]) {
    expect(deepEqualObjects(form(), { ...form(), ...change })).toBe(false);
  }
  expect(deepEqualObjects({}, null)).toBe(false);
});
