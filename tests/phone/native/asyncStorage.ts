import { isIos } from '../device/phoneState';
import { inBackground } from './background';
import { persistentStore } from './persistentStore';

/** Android reads no row that doesn't fit into its window, and stores no more than this altogether. */
const LARGEST_ROW = 2_000_000;
const LARGEST_STORE = 6_000_000;

const settings = persistentStore('settings');

type Failure = { message: string } | null;
type Done<Result = never> = (failure: Failure, result?: Result) => void;

const answer = <Result>(done: Done<Result>, work: () => Result) =>
  void inBackground(work).then(
    (result) => done(null, result),
    ({ message }: Error) => done({ message }),
  );

function read(name: string): [string, string | null] {
  const text = settings.get(name);
  if (!isIos && text && text.length > LARGEST_ROW)
    throw new Error('Row too big to fit into CursorWindow requiredPos=0, totalPos=1');
  return [name, text];
}

function write(pairs: [string, string][]) {
  for (const [name, text] of pairs) {
    if (typeof name !== 'string') throw new Error('Invalid key');
    if (typeof text !== 'string') throw new Error('Invalid Value');
    settings.set(name, text);
  }
  if (!isIos && settings.size() > LARGEST_STORE)
    throw new Error('database or disk is full (code 13 SQLITE_FULL)');
}

/** The native side of @react-native-async-storage/async-storage. */
export const RNCAsyncStorage = {
  multiGet: (names: string[], done: Done<[string, string | null][]>) =>
    answer(done, () => names.map(read)),
  multiSet: (pairs: [string, string][], done: Done<void>) => answer(done, () => write(pairs)),
  multiRemove: (names: string[], done: Done<void>) =>
    answer(done, () => names.forEach(settings.remove)),
  getAllKeys: (done: Done<string[]>) => answer(done, settings.names),
  clear: (done: Done<void>) => answer(done, () => settings.names().forEach(settings.remove)),
};
