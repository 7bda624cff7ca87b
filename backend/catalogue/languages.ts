export const LANGUAGES = [
  { id: 1, name: 'English', locale: 'en-US' },
  { id: 2, name: 'Spanish', locale: 'es' },
  { id: 3, name: 'French', locale: 'fr' },
  { id: 4, name: 'Portuguese', locale: 'pt' },
];

export const languageOf = (id: number) =>
  LANGUAGES.find((language) => language.id === id) ?? { id: 1, name: 'English', locale: 'en-US' };
