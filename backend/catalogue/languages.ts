/** Languages of the app. Each name is written in the language itself. */
export const LANGUAGES = [
  { id: 1, name: 'English', locale: 'en-US' },
  { id: 2, name: 'Español', locale: 'es' },
  { id: 3, name: 'Français', locale: 'fr' },
  { id: 4, name: 'Português', locale: 'pt' },
];

export const languageById = (id: number) =>
  LANGUAGES.find((language) => language.id === id) ?? { id: 1, name: 'English', locale: 'en-US' };
