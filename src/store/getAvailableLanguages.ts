import { LANGUAGE_CONSTANT } from '@/constants/selectOptions';
import type { Language } from './recordTypes';
import type { State } from './store';

const builtInLanguages: Language[] = LANGUAGE_CONSTANT.map(({ sv_id, name, label }) => ({
  id: sv_id,
  name,
  locale: label,
}));

/**
 * Returns the languages that users can choose. Until the server has sent its list, these are the
 * languages that are part of the app.
 */
export const getAvailableLanguages = ({ enums }: State) =>
  enums.languages.length > 0 ? enums.languages : builtInLanguages;
