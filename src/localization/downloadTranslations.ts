import { network } from '@/platform/network';
import { textFiles } from '@/platform/textFiles';
import { setTranslations, type TranslationTable } from './i18n';

const FILE_NAME = 'translation.json';

const isTranslationTable = (value: unknown): value is TranslationTable =>
  typeof value === 'object' &&
  value !== null &&
  !Array.isArray(value) &&
  Object.values(value).some((text) => typeof text === 'string') &&
  Object.values(value).every((text) => typeof text === 'string' || text === null);

function requireTranslationTable(table: unknown) {
  if (!isTranslationTable(table)) throw new Error('The response contains no translations');
  return table;
}

/**
 * Logs that the translations could not be downloaded. The app then uses the translations that it
 * has stored earlier.
 */
const logRequestError = (error: unknown) =>
  console.log('The translations could not be loaded:', error);

const readStored = async () =>
  requireTranslationTable(JSON.parse((await textFiles.read(FILE_NAME)) ?? 'null'));

let lastStarted = 0;
let lastInstalled = 0;

/**
 * Downloads the translations for the user's language with `request` and stores them in a file. If
 * the download fails or there is no connection, the app uses the translations from the last
 * download. While the app starts, it also uses them until the new download ends. If several
 * downloads run, the one that started last wins. Returns whether the translations on the screen
 * have changed.
 */
export async function initializeTranslation(request: () => Promise<unknown>): Promise<boolean> {
  lastStarted += 1;
  const loadNumber = lastStarted;
  try {
    if (lastInstalled === 0) await readStored().then(setTranslations, () => {});
    const received =
      (await network.isConnected()) &&
      (await request().then(requireTranslationTable).catch(logRequestError));
    const table = received || (await readStored());
    if (loadNumber < lastInstalled) return false;
    lastInstalled = loadNumber;
    if (received) await textFiles.write(FILE_NAME, JSON.stringify(table)).catch(console.warn);
    if (loadNumber < lastInstalled) return false;
    setTranslations(table);
    return true;
  } catch (error) {
    console.log('Error fetching initial data:', error);
    return false;
  }
}
