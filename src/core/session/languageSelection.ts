import type { User } from '@/database/tables/jsonColumnContents';
import { initializeTranslation } from '@/localization/downloadTranslations';
import { api } from '@/services/api';
import { requireSuccess } from '@/services/http/responseEnvelopeAndErrors';
import { createAsyncAction } from '@/store/asyncAction';
import { getLanguageChoicesFromStore } from '@/store/getLanguageChoicesFromStore';
import type { Language } from '@/store/recordTypes';
import type { Dispatch, State } from '@/store/store';

/** Requests the languages that the server supports. Works without being signed in. */
export const getLanguages = createAsyncAction('GET_LANGUAGE', async () =>
  requireSuccess(await api.GET_LANGUAGE()),
);

/** Requests the translations of the selected language. */
export const loadTranslations = () =>
  initializeTranslation(async () => (await api.TRANSLATION_MOBILE()).result);

/** Selects the language in which the server writes its responses from now on. */
export const selectLanguage = (language: Language) => (dispatch: Dispatch) =>
  dispatch({ type: 'SELECT_LANGUAGE_SUCCESS', payload: language });

/**
 * Selects the language of the user's account and loads its translations. Does nothing if the app
 * does not offer this language.
 */
export const switchToUsersLanguage =
  ({ languageLocale }: User) =>
  (dispatch: Dispatch, getState: () => State) => {
    const { user } = getState();
    const language = getLanguageChoicesFromStore(getState()).find(
      ({ locale }) => locale === languageLocale,
    );
    if (!language || language.locale === user.language?.locale) return;
    dispatch(selectLanguage(language));
    loadTranslations();
  };
