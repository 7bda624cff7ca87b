import { network } from '@/platform/network';
import { textFiles } from '@/platform/textFiles';
import { setTranslations, type TranslationTable } from './i18n';

const CACHE = 'translation.json';

const isTable = (value: unknown): value is TranslationTable =>
  typeof value === 'object' &&
  value !== null &&
  !Array.isArray(value) &&
  Object.values(value).some((text) => typeof text === 'string') &&
  Object.values(value).every((text) => typeof text === 'string' || text === null);

function checked(table: unknown) {
  if (!isTable(table)) throw new Error('The answer holds no table of texts');
  return table;
}

/** A back end that is out of reach is like no connection: what was kept serves. */
const unavailable = (error: unknown) => console.log('The texts could not be brought:', error);

const kept = async () => checked(JSON.parse((await textFiles.read(CACHE)) ?? 'null'));

let started = 0;
let installed = 0;

/**
 * Replaces the texts by those of the user's language: by what `request` brings, which is kept for
 * times without a connection, or by what was kept; the first time, those serve until the answer is
 * here, however weak the signal. When both fail, all texts stay as they are.
 * Of several loads the one that began last decides. Tells whether a table was installed.
 */
export async function initializeTranslation(request: () => Promise<unknown>): Promise<boolean> {
  started += 1;
  const turn = started;
  try {
    if (installed === 0) await kept().then(setTranslations, () => {});
    const live =
      (await network.isConnected()) && (await request().then(checked).catch(unavailable));
    const table = live || (await kept());
    if (turn < installed) return false;
    installed = turn;
    if (live) await textFiles.write(CACHE, JSON.stringify(table));
    if (turn < installed) return false;
    setTranslations(table);
    return true;
  } catch (error) {
    console.log('Error fetching initial data:', error);
    return false;
  }
}
