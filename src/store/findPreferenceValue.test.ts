import { findPreferenceValue } from './findPreferenceValue';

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
  ['returns the symbol of a unit', [weight], 'WeightUnit', 'kg'],
  [
    'returns the name of a unit without a symbol',
    [{ ...weight, fieldValue: '3' }],
    'WeightUnit',
    'Stone',
  ],
  [
    'returns an empty string for an unknown unit',
    [{ ...weight, fieldValue: '9' }],
    'WeightUnit',
    '',
  ],
  [
    'returns an empty string for a unit until the preferences are loaded',
    undefined,
    'WeightUnit',
    '',
  ],
  ['returns true for a permission that is switched on', [eid], 'EIDEditable', true],
  [
    'returns false for a permission that is switched off',
    [{ ...eid, fieldValue: '0' }],
    'EIDEditable',
    false,
  ],
  ['returns false for a permission that is missing', [weight], 'EIDEditable', false],
] as const)('%s', (_, preferences, key, expected) => {
  expect(findPreferenceValue(preferences, key)).toBe(expected);
});
