import type { Language } from './recordTypes';
import type { State } from './store';

const LANGUAGE_CONSTANT = [
  { name: 'English', label: 'en-US', sv_id: 1 },
  { name: 'Spanish', label: 'es', sv_id: 2 },
  { name: 'French', label: 'fr', sv_id: 3 },
  { name: 'Portuguese', label: 'pt', sv_id: 4 },
] as const;

const builtInLanguages: Language[] = LANGUAGE_CONSTANT.map(({ sv_id, name, label }) => ({
  id: sv_id,
  name,
  locale: label,
}));

/**
 * Returns the languages that users can choose. Until the server has sent its list, these are the
 * languages that are part of the app.
 */
export const getLanguageChoicesFromStore = ({ enums }: State) =>
  enums.languages.length > 0 ? enums.languages : builtInLanguages;
