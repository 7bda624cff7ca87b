import { z } from 'zod';
import { DEFAULT_EAR_TAG_COLOR_ID, EAR_TAG_COLORS } from '../catalogue/earTagColors';
import { LANGUAGES } from '../catalogue/languages';
import { PREFERENCE_KEYS, PREFERENCES } from '../catalogue/ranchPreferenceDefaults';
import { getAppTexts } from '../catalogue/translations';
import { createBadRequestError } from '../http/apiResponsesAndErrors';
import { defineGetEndpoint, definePostEndpoint } from '../http/defineEndpoint';
import { text } from '../http/valueSchemas';
import type { StoredRecord } from '../store/ranchStore';
import type { RanchDetails } from '../store/recordTypes';

const toRanchResponse = ({
  id,
  name,
  description,
  createdOn,
  modifiedOn,
}: StoredRecord<RanchDetails>) => ({
  id,
  name,
  description,
  createdOn,
  modifiedOn,
});

const isAllowedValue = (key: (typeof PREFERENCE_KEYS)[number], value: string) => {
  const { fieldType, defaultChoices } = PREFERENCES[key];
  return fieldType === 'Bool'
    ? value === '0' || value === '1'
    : defaultChoices.some(({ id }) => String(id) === value);
};

export const settingsEndpoints = [
  defineGetEndpoint('/common/language', { isPublic: true }, () => LANGUAGES),
  defineGetEndpoint('/translation/mobile', { isPublic: true, isCacheable: true }, ({ locale }) =>
    getAppTexts(locale),
  ),
  defineGetEndpoint('/common/get-eartag-colors', {}, ({ ranch }) => ({
    colors: EAR_TAG_COLORS.map((color) => ranch.translateName(color)),
    defaultColor: { id: DEFAULT_EAR_TAG_COLOR_ID },
  })),

  defineGetEndpoint('/common/ranches', {}, ({ ranch }) =>
    ranch
      .all('ranch')
      .filter(({ name }) => name)
      .map(toRanchResponse),
  ),
  definePostEndpoint(
    '/common/ranches/add',
    { ownerOnly: true, body: z.strictObject({ name: text.min(1) }) },
    // The server has already created the ranch at sign-up. This request only sets the ranch's name.
    ({ ranch, body }) => toRanchResponse(ranch.update('ranch', ranch.id, { name: body.name })),
  ),

  defineGetEndpoint('/account/ranch/preferences', {}, ({ ranch }) => {
    const { preferences } = ranch.getOrThrow('ranch', ranch.id);
    return PREFERENCE_KEYS.map((fieldKey) => {
      const { fieldName, fieldType, initial, defaultChoices } = PREFERENCES[fieldKey];
      const fieldValue = preferences[fieldKey] ?? initial;
      return {
        fieldKey,
        fieldName: ranch.translate(fieldName),
        fieldValue,
        fieldType,
        defaultChoices: defaultChoices.map((choice) => ({
          ...ranch.translateName(choice),
          description: ranch.translate(choice.description),
        })),
      };
    });
  }),
  definePostEndpoint(
    '/account/ranch/preferences',
    {
      ownerOnly: true,
      body: z.array(z.strictObject({ fieldKey: z.enum(PREFERENCE_KEYS), fieldValue: text })),
    },
    ({ ranch, body }) => {
      for (const { fieldKey, fieldValue } of body) {
        if (!isAllowedValue(fieldKey, fieldValue))
          throw createBadRequestError(`${fieldKey} cannot be "${fieldValue}".`);
      }
      const changes = Object.fromEntries(
        body.map(({ fieldKey, fieldValue }) => [fieldKey, fieldValue]),
      );
      const { preferences } = ranch.getOrThrow('ranch', ranch.id);
      ranch.update('ranch', ranch.id, {
        preferences: { ...preferences, ...changes },
        preferencesChanged: Date.now(),
      });
      return null;
    },
  ),
];
