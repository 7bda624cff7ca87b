import { LANGUAGE_CONSTANT } from '@/constants/selectOptions';
import type { Language } from './rows';
import type { State } from './store';

const builtIn: Language[] = LANGUAGE_CONSTANT.map(({ sv_id, name, label }) => ({
  id: sv_id,
  name,
  locale: label,
}));

/** The back end's list, or the languages that everybody knows while it has not come. */
export const availableLanguages = ({ enums }: State) =>
  enums.languages.length > 0 ? enums.languages : builtIn;
