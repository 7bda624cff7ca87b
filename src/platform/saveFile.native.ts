import { Directory, File, Paths } from 'expo-file-system';
import type { ForgetSavedFiles, SaveFile } from './saveFile';
import { toDownloads } from './toDownloads';

const folder = new Directory(Paths.document, 'Reports');

/**
 * Whatever the phone opens such files with shows the one in the application's own folder, where it stays until
 * the user signs out.
 */
export const saveFile: SaveFile = async ({ address, name, headers }) => {
  folder.create({ idempotent: true });
  const file = new File(folder, name);
  if (file.exists) file.delete();
  try {
    await File.downloadFileAsync(address, file, { headers, idempotent: true });
    await toDownloads(file);
  } catch (failure) {
    if (file.exists) file.delete();
    throw failure;
  }
  if (await File.canPreview(file)) await File.preview(file);
};

export const forgetSavedFiles: ForgetSavedFiles = async () => {
  if (folder.exists) folder.delete();
};
