import type { Locale } from 'date-fns';
import { es } from 'date-fns/locale/es';
import { fr } from 'date-fns/locale/fr';
import { ptBR } from 'date-fns/locale/pt-BR';

/**
 * Formats for dates in one language. `locale` contains the names of the months; without it, they
 * are English.
 */
interface DateFormats {
  locale?: Locale;
  day: string;
  longDay: string;
  month: string;
  clock: string;
  /** Format for the date and time of a task. */
  due: string;
}

const english: DateFormats = {
  day: 'dd MMM, yyyy',
  longDay: 'dd MMMM, yyyy',
  month: 'MMMM yyyy',
  clock: 'hh:mm aa',
  due: 'MMM dd yyyy, hh:mm aa',
};

const formatsByLanguage: Record<string, DateFormats> = {
  es: {
    locale: es,
    day: 'dd MMM yyyy',
    longDay: "d 'de' MMMM 'de' yyyy",
    month: "MMMM 'de' yyyy",
    clock: 'hh:mm aa',
    due: 'dd MMM yyyy, hh:mm aa',
  },
  fr: {
    locale: fr,
    day: 'dd MMM yyyy',
    longDay: 'd MMMM yyyy',
    month: 'MMMM yyyy',
    clock: 'HH:mm',
    due: 'dd MMM yyyy, HH:mm',
  },
  pt: {
    locale: ptBR,
    day: 'dd MMM yyyy',
    longDay: "d 'de' MMMM 'de' yyyy",
    month: "MMMM 'de' yyyy",
    clock: 'HH:mm',
    due: 'dd MMM yyyy, HH:mm',
  },
};

let currentFormats = english;

/** Returns the date formats for the language of the app. */
export const getDateFormatsOfAppLanguage = () => currentFormats;

/**
 * Sets the language in which the app displays dates. `locale` is the code of a language, such as
 * "es" or "pt-BR".
 */
export const setDateLanguage = (locale = '') => {
  currentFormats = formatsByLanguage[locale.slice(0, 2)] ?? english;
};
