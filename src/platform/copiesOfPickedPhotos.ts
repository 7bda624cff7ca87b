import type { ImagePickerAsset } from 'expo-image-picker';

export interface PickedPicture {
  path: string;
  mime: string;
  /** Size of the picture in bytes, if the device knows it. */
  size?: number;
  /** True if the device can't display the picture, for example because of its file format. */
  damaged?: boolean;
}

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
   * Returns the file that the app uploads for a photo. On phones, this is a smaller copy of the
   * photo.
   */
  prepareUpload(photo: ImagePickerAsset): Promise<PickedPicture>;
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
  prepareUpload: async ({ uri, mimeType = 'image/jpeg', fileSize, width }) => ({
    path: uri,
    mime: mimeType,
    size: fileSize,
    damaged: width === 0,
  }),
  deleteCopies() {},
};
