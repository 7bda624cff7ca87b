import { PermissionsAndroid, Platform } from 'react-native';
import blobUtil from 'react-native-blob-util';
import type { DeleteSavedFiles, SaveFile } from './saveFile';

/** Before Android 10, only applications with this permission could save to the Downloads folder. */
async function mayDownload() {
  if (Number(Platform.Version) >= 29) return true;
  const { PERMISSIONS, RESULTS } = PermissionsAndroid;
  const answer = await PermissionsAndroid.request(PERMISSIONS.WRITE_EXTERNAL_STORAGE);
  return answer === RESULTS.GRANTED;
}

/**
 * The system's download manager saves the file to the Downloads folder, renames it if the name is
 * taken, and shows a notification that opens the file.
 */
export const saveFile: SaveFile = async ({ address, name, headers }) => {
  if (!(await mayDownload())) throw new Error('The Downloads folder is not accessible.');
  const addAndroidDownloads = {
    useDownloadManager: true,
    notification: true,
    title: name,
    description: name.endsWith('.pdf') ? 'Downloading PDF file' : 'Downloading file...',
    path: `${blobUtil.fs.dirs.LegacyDownloadDir}/${name}`,
  };
  await blobUtil.config({ addAndroidDownloads }).fetch('GET', address, headers);
};

/** Downloads belong to the user of the phone. */
export const deleteSavedFiles: DeleteSavedFiles = async () => {};
