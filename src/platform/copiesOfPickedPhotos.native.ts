import { Directory, File, Paths } from 'expo-file-system';
import { Platform } from 'react-native';
import type { CopiesOfPickedPhotos } from './copiesOfPickedPhotos';

export const copiesOfPickedPhotos: CopiesOfPickedPhotos = {
  needsUserGesture: false,
  getFileInfo: ({ uri, mimeType }) => ({
    // Android reports the file type of the original photo, but the app uploads a copy. The copy is
    // a PNG file if the original is one, and otherwise a JPEG file.
    mime: Platform.OS === 'ios' ? mimeType : uri.endsWith('.png') ? 'image/png' : 'image/jpeg',
    size: new File(uri).size,
  }),
  deleteCopies() {
    const copies = new Directory(Paths.cache, 'ImagePicker');
    if (copies.exists) copies.delete();
  },
};
