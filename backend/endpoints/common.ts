import { z } from 'zod';
import { COLORS, DEFAULT_COLOR } from '../catalogue/colors';
import { LANGUAGES } from '../catalogue/languages';
import { PREFERENCE_KEYS, PREFERENCES } from '../catalogue/preferences';
import { translationTable } from '../catalogue/translations';
import { getEndpoint, postEndpoint } from '../http/endpoint';
import { apiError } from '../http/response';
import { text } from '../http/valueSchemas';
import type { Stored } from '../store/ranch';
import type { RanchDetails } from '../store/records';

const ranchRecord = ({ id, name, description, createdOn, modifiedOn }: Stored<RanchDetails>) => ({
  id,
  name,
  description,
  createdOn,
  modifiedOn,
});

const allows = (key: (typeof PREFERENCE_KEYS)[number], value: string) => {
  const { fieldType, defaultChoices } = PREFERENCES[key];
  return fieldType === 'Bool'
    ? value === '0' || value === '1'
    : defaultChoices.some(({ id }) => String(id) === value);
};

export const commonEndpoints = [
  getEndpoint('/common/language', { open: true }, () => LANGUAGES),
  getEndpoint('/translation/mobile', { open: true, lasting: true }, ({ locale }) =>
    translationTable(locale),
  ),
  getEndpoint('/common/get-eartag-colors', {}, ({ ranch }) => ({
    colors: COLORS.map((color) => ranch.said(color)),
    defaultColor: { id: DEFAULT_COLOR },
  })),

  getEndpoint('/common/ranches', {}, ({ ranch }) =>
    ranch
      .all('ranch')
      .filter(({ name }) => name)
      .map(ranchRecord),
  ),
  postEndpoint(
    '/common/ranches/add',
    { owner: true, body: z.strictObject({ name: text.min(1) }) },
    // There is a place for the ranch since the sign-up; the set-up names it.
    ({ ranch, body }) => ranchRecord(ranch.change('ranch', ranch.id, { name: body.name })),
  ),

  getEndpoint('/account/ranch/preferences', {}, ({ ranch }) => {
    const { preferences } = ranch.existing('ranch', ranch.id);
    return PREFERENCE_KEYS.map((fieldKey) => {
      const { fieldName, fieldType, initial, defaultChoices } = PREFERENCES[fieldKey];
      const fieldValue = preferences[fieldKey] ?? initial;
      return {
        fieldKey,
        fieldName: ranch.say(fieldName),
        fieldValue,
        fieldType,
        defaultChoices: defaultChoices.map((choice) => ({
          ...ranch.said(choice),
          description: ranch.say(choice.description),
        })),
      };
    });
  }),
  postEndpoint(
    '/account/ranch/preferences',
    {
      owner: true,
      body: z.array(z.strictObject({ fieldKey: z.enum(PREFERENCE_KEYS), fieldValue: text })),
    },
    ({ ranch, body }) => {
      for (const { fieldKey, fieldValue } of body) {
        if (!allows(fieldKey, fieldValue)) throw apiError(`${fieldKey} cannot be "${fieldValue}".`);
      }
      const sent = Object.fromEntries(
        body.map(({ fieldKey, fieldValue }) => [fieldKey, fieldValue]),
      );
      const { preferences } = ranch.existing('ranch', ranch.id);
      ranch.change('ranch', ranch.id, {
        preferences: { ...preferences, ...sent },
        preferencesChanged: Date.now(),
      });
      return null;
    },
  ),
];
