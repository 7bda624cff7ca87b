import { Directory, File } from 'expo-file-system';
import { PermissionsAndroid, Platform } from 'react-native';
import type { ToDownloads } from './toDownloads';

/** Of whoever uses the phone, by the name that every Android knows. */
const downloads = new Directory('file:///sdcard/Download');

/** From Android 11 on every application may put files there. */
async function isOpen() {
  if (Number(Platform.Version) >= 30) return true;
  const { PERMISSIONS, RESULTS } = PermissionsAndroid;
  const answer = await PermissionsAndroid.request(PERMISSIONS.WRITE_EXTERNAL_STORAGE);
  return answer === RESULTS.GRANTED;
}

const isTaken = (failure: unknown) =>
  (failure as { code?: string }).code === 'ERR_DESTINATION_ALREADY_EXISTS';

/** Beside an older "Herd.xlsx", which may hold its reader's notes, it becomes "Herd (2).xlsx". */
export const toDownloads: ToDownloads = async (file) => {
  if (!(await isOpen())) throw new Error("Nothing may be put into the phone's downloads.");
  const { name, parentDirectory: folder } = file;
  for (let copy = 2; ; copy++) {
    try {
      return await file.copy(downloads);
    } catch (failure) {
      if (!isTaken(failure)) throw failure;
      const next = new File(folder, name.replace(/(?=\.\w+$)/, ` (${copy})`));
      await file.move(next, { overwrite: true });
    }
  }
};
