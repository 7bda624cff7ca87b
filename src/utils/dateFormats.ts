import type { Locale } from 'date-fns';
import { es } from 'date-fns/locale/es';
import { fr } from 'date-fns/locale/fr';
import { ptBR } from 'date-fns/locale/pt-BR';

/** Date formats of a language. `locale` has its month names; without it, they are English. */
interface DateFormats {
  locale?: Locale;
  day: string;
  longDay: string;
  month: string;
  clock: string;
  /** Day and time, as shown for tasks. */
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

/** Returns the date formats of the current language. */
export const dateFormats = () => currentFormats;

/** Sets the language in which dates are displayed. `locale` is "es", "pt-BR" and so on. */
export const setDateLanguage = (locale = '') => {
  currentFormats = formatsByLanguage[locale.slice(0, 2)] ?? english;
};
