import { readPreference } from './preferences';

const weight = {
  fieldKey: 'WeightUnit',
  fieldName: 'Weight Unit',
  fieldType: 'Select' as const,
  fieldValue: '2',
  defaultChoices: [
    { id: 1, name: 'Pounds', description: 'lbs' },
    { id: 2, name: 'Kilograms', description: 'kg' },
    { id: 3, name: 'Stone', description: '' },
  ],
};
const eid = { ...weight, fieldKey: 'EIDEditable', fieldType: 'Bool' as const, fieldValue: '1' };

test.each([
  ['a unit is written by its sign', [weight], 'WeightUnit', 'kg'],
  ['or by its name', [{ ...weight, fieldValue: '3' }], 'WeightUnit', 'Stone'],
  [
    'one that the ranch cannot have is left out',
    [{ ...weight, fieldValue: '9' }],
    'WeightUnit',
    '',
  ],
  ['as it is before the preferences have come', undefined, 'WeightUnit', ''],
  ['what is switched on is allowed', [eid], 'EIDEditable', true],
  ['what is switched off is not', [{ ...eid, fieldValue: '0' }], 'EIDEditable', false],
  ['nor what nobody knows', [weight], 'EIDEditable', false],
] as const)('%s', (_, preferences, key, expected) => {
  expect(readPreference(preferences, key)).toBe(expected);
});
