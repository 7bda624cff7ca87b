import { File, Paths } from 'expo-file-system';
import type { SaveFile } from './saveFile';

/** The file stays in the application's own folder, and is shown by whatever the phone opens it with. */
export const saveFile: SaveFile = async ({ address, name, headers }) => {
  const file = new File(Paths.document, name);
  if (file.exists) file.delete();
  try {
    await File.downloadFileAsync(address, file, { headers, idempotent: true });
  } catch (failure) {
    if (file.exists) file.delete();
    throw failure;
  }
  if (await File.canPreview(file)) await File.preview(file);
};
