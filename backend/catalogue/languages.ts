/** Languages of the app. The name of each language is written in that language. */
export const LANGUAGES = [
  { id: 1, name: 'English', locale: 'en-US' },
  { id: 2, name: 'Español', locale: 'es' },
  { id: 3, name: 'Français', locale: 'fr' },
  { id: 4, name: 'Português', locale: 'pt' },
];

export const findLanguageById = (id: number) =>
  LANGUAGES.find((language) => language.id === id) ?? { id: 1, name: 'English', locale: 'en-US' };
