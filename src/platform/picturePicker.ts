import {
  type ImagePickerOptions,
  type ImagePickerResult,
  launchCameraAsync,
  launchImageLibraryAsync,
  requestCameraPermissionsAsync,
  requestMediaLibraryPermissionsAsync,
  UIImagePickerPreferredAssetRepresentationMode,
} from 'expo-image-picker';
import { openSettings } from 'expo-linking';
import { pickedPhotos } from './pickedPhotos';

export type PictureSource = 'camera' | 'library';

export interface PickedPicture {
  path: string;
  mime: string;
  /** Size in bytes, if the device knows it. */
  size?: number;
  /** True if the device can't draw the file. */
  damaged?: boolean;
}

export interface PicturePicker {
  /** True if `pick` must be called while a press is being handled. */
  needsUserGesture: boolean;
  /**
   * Asks for permission to use the camera or the photo library, if necessary. "blocked" means that
   * the user can grant it only in the device's settings.
   */
  requestPermission(source: PictureSource): Promise<'granted' | 'denied' | 'blocked'>;
  /**
   * Returns one photo from the camera, or up to `max` photos from the library. Returns an empty
   * list if the user cancels.
   */
  pick(source: PictureSource, max: number): Promise<PickedPicture[]>;
  openSettings(): Promise<void>;
  /** Deletes the copies of the picked pictures. The originals stay on the device. */
  deleteCopies(): void;
}

const options: ImagePickerOptions = {
  mediaTypes: ['images'],
  quality: 0.8,
  // An iPhone would otherwise provide its own image format, which few other devices can show.
  preferredAssetRepresentationMode: UIImagePickerPreferredAssetRepresentationMode.Compatible,
};

const toPickedPictures = ({ assets }: ImagePickerResult): PickedPicture[] =>
  (assets ?? []).map((photo) => {
    const { mime = 'image/jpeg', size } = pickedPhotos.getFileInfo(photo);
    return { path: photo.uri, mime, size, damaged: photo.width === 0 };
  });

/** Phones and browsers share this code. A browser opens its file dialog and needs no permission. */
export const picturePicker: PicturePicker = {
  needsUserGesture: pickedPhotos.needsUserGesture,
  async requestPermission(source) {
    const ask =
      source === 'camera' ? requestCameraPermissionsAsync : requestMediaLibraryPermissionsAsync;
    // `granted` is also true if the user allows access to selected photos only.
    const { granted, canAskAgain } = await ask();
    if (granted) return 'granted';
    return canAskAgain ? 'denied' : 'blocked';
  },
  pick: async (source, max) =>
    toPickedPictures(
      source === 'camera'
        ? await launchCameraAsync(options)
        : await launchImageLibraryAsync({
            ...options,
            allowsMultipleSelection: max > 1,
            selectionLimit: max,
          }),
    ),
  openSettings,
  deleteCopies: pickedPhotos.deleteCopies,
};
