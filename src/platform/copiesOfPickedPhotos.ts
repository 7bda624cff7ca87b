import type { ImagePickerAsset } from 'expo-image-picker';

/**
 * When a user picks photos, the phone makes temporary copies of them for the app. This module
 * handles these copies.
 */
export interface CopiesOfPickedPhotos {
  /**
   * True in browsers. A browser opens its file dialog only while the app handles a press on a
   * button.
   */
  needsUserGesture: boolean;
  /**
   * Returns the file type and the size in bytes of the temporary copy of a photo. The app uploads
   * this copy.
   */
  getFileInfo(photo: ImagePickerAsset): { mime?: string; size?: number };
  /**
   * Deletes the temporary copies of all picked photos, so that the next user of the phone can't
   * find them.
   */
  deleteCopies(): void;
}

/**
 * Browsers make no copies of picked photos. They give the app access to the original file until the
 * page is closed.
 */
export const copiesOfPickedPhotos: CopiesOfPickedPhotos = {
  needsUserGesture: true,
  getFileInfo: ({ mimeType, fileSize }) => ({ mime: mimeType, size: fileSize }),
  deleteCopies() {},
};
