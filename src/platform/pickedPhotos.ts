import type { ImagePickerAsset } from 'expo-image-picker';

/** The copies that a device makes of picked photos. */
export interface PickedPhotos {
  /** A browser opens its file dialog only while a press is being handled. */
  needsUserGesture: boolean;
  /** Size and type of the copy, which is what is sent. */
  getFileInfo(photo: ImagePickerAsset): { mime?: string; size?: number };
  /** Nobody shall find them after a sign-out. */
  deleteCopies(): void;
}

/** A browser hands over the file itself, and lets go of it with the page. */
export const pickedPhotos: PickedPhotos = {
  needsUserGesture: true,
  getFileInfo: ({ mimeType, fileSize }) => ({ mime: mimeType, size: fileSize }),
  deleteCopies() {},
};
