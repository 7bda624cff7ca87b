import type { Field } from '@/components/fields/Fields';
import { PillChoice } from '@/components/fields/PillChoice';
import { USER_PREFERENCES_BOOL } from '@/constants/selectOptions';
import type { Preference } from '@/database/tables/jsonTypes';
import { type Translate, toTranslationKey } from '@/localization/translationKey';

/** What is chosen, by the preference's key. "YES" taken back is an empty text, which counts as "NO". */
export type PreferenceFormValues = Record<string, number | string>;

/** A list of one's own choice, or yes and no; whatever else the back end knows has no field. */
const hasField = ({ fieldType }: Preference) => fieldType === 'Select' || fieldType === 'Bool';

export const preferenceFormValues = (preferences: readonly Preference[]): PreferenceFormValues =>
  Object.fromEntries(
    preferences.filter(hasField).map(({ fieldKey, fieldValue }) => [fieldKey, Number(fieldValue)]),
  );

/** The choices first, as the back end lists them, then what is allowed. */
export function preferenceFields(
  preferences: readonly Preference[],
  locked: () => boolean,
  t: Translate,
): Field<PreferenceFormValues>[] {
  const of = (type: Preference['fieldType']) =>
    preferences.filter(({ fieldType }) => fieldType === type);
  return [
    ...of('Select').map(
      ({ fieldKey, fieldName, defaultChoices }): Field<PreferenceFormValues> => ({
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
    ...of('Bool').map(
      ({ fieldKey, fieldName }): Field<PreferenceFormValues> => ({
        name: fieldKey,
        label: toTranslationKey(fieldName),
        locked,
        draw: ({ value, ...field }) => (
          <PillChoice {...field} options={USER_PREFERENCES_BOOL(t)} value={Number(value)} />
        ),
      }),
    ),
  ];
}
