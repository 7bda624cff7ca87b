import { PermissionsAndroid, Platform } from 'react-native';
import blobUtil from 'react-native-blob-util';
import type { DeleteSavedFiles, DownloadFile } from './downloadFile';

/**
 * Asks the user for permission to save files in the Downloads folder. Only Android versions before
 * 10 require this permission.
 */
async function requestPermission() {
  if (Number(Platform.Version) >= 29) return true;
  const { PERMISSIONS, RESULTS } = PermissionsAndroid;
  const result = await PermissionsAndroid.request(PERMISSIONS.WRITE_EXTERNAL_STORAGE);
  return result === RESULTS.GRANTED;
}

/**
 * Downloads a file with Android's download manager, which saves it in the Downloads folder. If a
 * file with this name exists, Android chooses another name. It also shows a notification that opens
 * the file.
 */
export const downloadFile: DownloadFile = async ({ address, name, headers }) => {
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

/**
 * Deletes nothing on Android, because the downloaded files are in the user's own Downloads folder.
 */
export const deleteSavedFiles: DeleteSavedFiles = async () => {};
