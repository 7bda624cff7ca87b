/**
 * Describes the preferences of a ranch with their start values and choices. `yesOrNo` and `oneOf`
 * return the same shape, so both kinds can be handled alike.
 */
const choices = (...options: [id: number, name: string, description: string][]) =>
  options.map(([id, name, description]) => ({ id, name, description }));

const yesOrNo = (fieldName: string, initial: '0' | '1') => ({
  fieldName,
  fieldType: 'Bool',
  initial,
  defaultChoices: [] as ReturnType<typeof choices>,
});

/**
 * `initial` is the id of a choice as a string: '3' selects Acres. Ids continue from one preference
 * to the next, so no two choices share one.
 */
const oneOf = (fieldName: string, initial: string, defaultChoices: ReturnType<typeof choices>) => ({
  fieldName,
  fieldType: 'Select',
  initial,
  defaultChoices,
});

/**
 * Preferences of a ranch with their default values. `description` is the unit that the app shows.
 */
export const PREFERENCES = {
  WeightUnit: oneOf('Weight Unit', '1', choices([1, 'Pounds', 'lbs'], [2, 'Kilograms', 'kg'])),
  AreaUnit: oneOf('Area Unit', '3', choices([3, 'Acres', 'acres'], [4, 'Hectares', 'ha'])),
  CurrencyUnit: oneOf(
    'Currency',
    '5',
    choices([5, 'US Dollar', '$'], [6, 'Euro', '€'], [7, 'Pound Sterling', '£'], [8, 'Real', 'R$']),
  ),
  AllowDuplicateEarTag: yesOrNo('Allow Duplicate Ear Tag', '0'),
  EarTagEditable: yesOrNo('Ear Tag Editable', '1'),
  EIDEditable: yesOrNo('EID Editable', '1'),
};

type PreferenceKey = keyof typeof PREFERENCES;
/**
 * `Object.keys` returns plain strings; the cast restores the key names.
 */
export const PREFERENCE_KEYS = Object.keys(PREFERENCES) as PreferenceKey[];
