import type { ImagePickerAsset } from 'expo-image-picker';

/** The temporary copies that a phone makes of the photos that the user picks. */
export interface PickedPhotos {
  /** True in browsers, which open a file dialog only while they handle a press. */
  needsUserGesture: boolean;
  /**
   * Returns the MIME type and the size in bytes of the copy, which is the file that is uploaded.
   */
  getFileInfo(photo: ImagePickerAsset): { mime?: string; size?: number };
  /** Deletes all copies, so that the next user of the phone can't find them. */
  deleteCopies(): void;
}

/** Browsers make no copies: they provide the original file until the page is closed. */
export const pickedPhotos: PickedPhotos = {
  needsUserGesture: true,
  getFileInfo: ({ mimeType, fileSize }) => ({ mime: mimeType, size: fileSize }),
  deleteCopies() {},
};
