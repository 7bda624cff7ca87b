import { PermissionsAndroid, Platform } from 'react-native';
import blobUtil from 'react-native-blob-util';
import type { DeleteSavedFiles, SaveFile } from './saveFile';

/**
 * Asks for permission to save to the Downloads folder, which only Android versions before 10
 * require.
 */
async function requestPermission() {
  if (Number(Platform.Version) >= 29) return true;
  const { PERMISSIONS, RESULTS } = PermissionsAndroid;
  const result = await PermissionsAndroid.request(PERMISSIONS.WRITE_EXTERNAL_STORAGE);
  return result === RESULTS.GRANTED;
}

/**
 * Downloads the file with the system's download manager. It saves the file to the Downloads folder,
 * renames it if the name is taken, and shows a notification that opens the file.
 */
export const saveFile: SaveFile = async ({ address, name, headers }) => {
  if (!(await requestPermission())) throw new Error('The Downloads folder is not accessible.');
  const addAndroidDownloads = {
    useDownloadManager: true,
    notification: true,
    title: name,
    description: name.endsWith('.pdf') ? 'Downloading PDF file' : 'Downloading file...',
    path: `${blobUtil.fs.dirs.LegacyDownloadDir}/${name}`,
  };
  await blobUtil.config({ addAndroidDownloads }).fetch('GET', address, headers);
};

/** Deletes nothing, because the Downloads folder belongs to the user of the phone. */
export const deleteSavedFiles: DeleteSavedFiles = async () => {};
