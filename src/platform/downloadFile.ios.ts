import { Directory, File, Paths } from 'expo-file-system';
import type { DeleteSavedFiles, DownloadFile } from './downloadFile';

const folder = new Directory(Paths.document, 'Reports');

/**
 * Saves a downloaded file in the app's own folder on the iPhone, where it stays until the user
 * signs out.
 */
export const downloadFile: DownloadFile = async ({ address, name, headers }) => {
  folder.create({ idempotent: true });
  const file = new File(folder, name);
  if (file.exists) file.delete();
  await File.downloadFileAsync(address, file, { headers, idempotent: true });
  if (await File.canPreview(file)) await File.preview(file);
};

export const deleteSavedFiles: DeleteSavedFiles = async () => {
  if (folder.exists) folder.delete();
};
