import { isIos } from '../device/phoneState';
import { createPersistentStore } from './persistentStore';
import { runAfterRandomDelay } from './runAfterRandomDelay';

/** Maximum length of a database row. Android can't read longer rows. */
const MAX_ROW_LENGTH = 2_000_000;
/** Total size limit of AsyncStorage on Android. */
const MAX_TOTAL_LENGTH = 6_000_000;

const settings = createPersistentStore('settings');

type Failure = { message: string } | null;
type Callback<Result = never> = (failure: Failure, result?: Result) => void;

const runAndReturn = <Result>(callback: Callback<Result>, work: () => Result) =>
  void runAfterRandomDelay(work).then(
    (result) => callback(null, result),
    ({ message }: Error) => callback({ message }),
  );

function read(name: string): [string, string | null] {
  const text = settings.get(name);
  if (!isIos && text && text.length > MAX_ROW_LENGTH)
    throw new Error('Row too big to fit into CursorWindow requiredPos=0, totalPos=1');
  return [name, text];
}

function write(pairs: [string, string][]) {
  for (const [name, text] of pairs) {
    if (typeof name !== 'string') throw new Error('Invalid key');
    if (typeof text !== 'string') throw new Error('Invalid Value');
    settings.set(name, text);
  }
  if (!isIos && settings.size() > MAX_TOTAL_LENGTH)
    throw new Error('database or disk is full (code 13 SQLITE_FULL)');
}

/** Native module of @react-native-async-storage/async-storage. */
export const RNCAsyncStorage = {
  multiGet: (names: string[], callback: Callback<[string, string | null][]>) =>
    runAndReturn(callback, () => names.map(read)),
  multiSet: (pairs: [string, string][], callback: Callback<void>) =>
    runAndReturn(callback, () => write(pairs)),
  multiRemove: (names: string[], callback: Callback<void>) =>
    runAndReturn(callback, () => names.forEach(settings.remove)),
  getAllKeys: (callback: Callback<string[]>) => runAndReturn(callback, settings.names),
  clear: (callback: Callback<void>) =>
    runAndReturn(callback, () => settings.names().forEach(settings.remove)),
};
