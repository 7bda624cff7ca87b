import type { FieldDefinition } from '@/components/fields/FormFields';
import { PillChoice } from '@/components/fields/PillChoice';
import type { Preference } from '@/database/tables/jsonColumnContents';
import { toChoices } from '@/localization/translateChoices';
import { type Translate, toTranslationKey } from '@/localization/translationKey';

const USER_PREFERENCES_BOOL = (t: Translate) => toChoices(t, [1, 'YES'], [0, 'NO']);

/** Values of the preferences form by preference key. */
export type PreferenceFormValues = Record<string, number>;

/**
 * Returns whether users can edit a preference. The form has fields only for selections and yes/no
 * questions.
 */
const hasField = ({ fieldType }: Preference) => fieldType === 'Select' || fieldType === 'Bool';

export const getPreferenceFormValues = (preferences: readonly Preference[]): PreferenceFormValues =>
  Object.fromEntries(
    preferences.filter(hasField).map(({ fieldKey, fieldValue }) => [fieldKey, Number(fieldValue)]),
  );

/** Returns the fields of the preferences form: first the selections, then the yes/no questions. */
export function createPreferenceFields(
  preferences: readonly Preference[],
  locked: () => boolean,
  t: Translate,
): FieldDefinition<PreferenceFormValues>[] {
  const withType = (type: Preference['fieldType']) =>
    preferences.filter(({ fieldType }) => fieldType === type);
  return [
    ...withType('Select').map(
      ({ fieldKey, fieldName, defaultChoices }): FieldDefinition<PreferenceFormValues> => ({
        name: fieldKey,
        label: toTranslationKey(fieldName),
        placeholder: toTranslationKey(`${t('SELECT')} ${fieldName}`),
        control: 'select',
        options: defaultChoices,
        empty: { message: t('NO_ENTRY_FOUND') },
        required: true,
        locked,
      }),
    ),
    ...withType('Bool').map(
      ({ fieldKey, fieldName }): FieldDefinition<PreferenceFormValues> => ({
        name: fieldKey,
        label: toTranslationKey(fieldName),
        locked,
        draw: ({ value, onChange, ...field }) => (
          <PillChoice
            {...field}
            options={USER_PREFERENCES_BOOL(t)}
            value={Number(value)}
            // If the user deselects "Yes", `id` is an empty string, which counts as "No".
            onChange={(id) => onChange(Number(id))}
          />
        ),
      }),
    ),
  ];
}
