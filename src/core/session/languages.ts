import type { User } from '@/database/tables/jsonTypes';
import { initializeTranslation } from '@/localization/initializeTranslation';
import { api } from '@/services/api';
import { requireSuccess } from '@/services/http/responseEnvelope';
import { asyncAction } from '@/store/asyncAction';
import { availableLanguages } from '@/store/languages';
import type { Language } from '@/store/rows';
import type { Dispatch, State } from '@/store/store';

/** The languages that the back end speaks, also for those who are not signed in. */
export const getLanguages = asyncAction('GET_LANGUAGE', async () =>
  requireSuccess(await api.GET_LANGUAGE()),
);

/** Brings the texts of the language that is chosen. */
export const loadTranslations = () =>
  initializeTranslation(async () => (await api.TRANSLATION_MOBILE()).result);

/** From now on the back end answers in this language. */
export const selectLanguage = (language: Language) => (dispatch: Dispatch) =>
  dispatch({ type: 'SELECT_LANGUAGE_SUCCESS', payload: language });

/** Takes the user's own language, with its texts; one that nobody knows changes nothing. */
export const selectUsersLanguage =
  ({ languageLocale }: User) =>
  (dispatch: Dispatch, getState: () => State) => {
    const { user } = getState();
    const language = availableLanguages(getState()).find(({ locale }) => locale === languageLocale);
    if (!language || language.locale === user.language?.locale) return;
    dispatch(selectLanguage(language));
    loadTranslations();
  };
