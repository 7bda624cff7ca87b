import type { Locale } from 'date-fns';
import { es } from 'date-fns/locale/es';
import { fr } from 'date-fns/locale/fr';
import { ptBR } from 'date-fns/locale/pt-BR';

/** How a language writes dates; without names of its own it takes the English ones. */
interface Manner {
  locale?: Locale;
  day: string;
  longDay: string;
  month: string;
  clock: string;
  /** A day with its time, as tasks show it. */
  due: string;
}

const english: Manner = {
  day: 'dd MMM, yyyy',
  longDay: 'dd MMMM, yyyy',
  month: 'MMMM yyyy',
  clock: 'hh:mm aa',
  due: 'MMM dd yyyy, hh:mm aa',
};

const manners: Record<string, Manner> = {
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

let present = english;

/** How dates are written now. */
export const dateFormats = () => present;

/** From now on people read dates in the language of "es", "pt-BR" and so on. */
export const setDateLanguage = (locale = '') => {
  present = manners[locale.slice(0, 2)] ?? english;
};
