import { Directory, File, Paths } from 'expo-file-system';
import { ImageManipulator } from 'expo-image-manipulator';
import type { CopiesOfPickedPhotos } from './copiesOfPickedPhotos';

/**
 * Longest side of an uploaded picture in pixels. Newer phones take photos with 24 megapixels and
 * more, whose files exceed the limit of 5 MB.
 */
const MAX_SIDE = 2560;

/** Folders in which the image picker and the image manipulator store their copies. */
const FOLDERS = ['ImagePicker', 'ImageManipulator'];

export const copiesOfPickedPhotos: CopiesOfPickedPhotos = {
  needsUserGesture: false,
  async prepareUpload({ uri }) {
    const photo = ImageManipulator.manipulate(uri, { maxWidth: MAX_SIDE, maxHeight: MAX_SIDE });
    const picture = await photo.renderAsync().catch(console.warn);
    photo.release();
    if (!picture) return { path: uri, mime: '', damaged: true };
    const { uri: path } = await picture.saveAsync({ compress: 0.8 });
    picture.release();
    new File(uri).delete();
    return { path, mime: 'image/jpeg', size: new File(path).size };
  },
  deleteCopies() {
    for (const folder of FOLDERS) {
      const copies = new Directory(Paths.cache, folder);
      if (copies.exists) copies.delete();
    }
  },
};
