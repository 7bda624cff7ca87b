import { Directory, File, Paths } from 'expo-file-system';
import { Platform } from 'react-native';
import type { PickedPhotos } from './pickedPhotos';

export const pickedPhotos: PickedPhotos = {
  needsUserGesture: false,
  getFileInfo: ({ uri, mimeType }) => ({
    // Android tells the original's; the copy is a JPEG of whatever is no PNG.
    mime: Platform.OS === 'ios' ? mimeType : uri.endsWith('.png') ? 'image/png' : 'image/jpeg',
    size: new File(uri).size,
  }),
  deleteCopies() {
    const copies = new Directory(Paths.cache, 'ImagePicker');
    if (copies.exists) copies.delete();
  },
};
