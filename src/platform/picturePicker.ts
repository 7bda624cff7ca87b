import {
  type ImagePickerOptions,
  type ImagePickerResult,
  launchCameraAsync,
  launchImageLibraryAsync,
  requestCameraPermissionsAsync,
} from 'expo-image-picker';
import { openSettings } from 'expo-linking';
import { copiesOfPickedPhotos, type PickedPicture } from './copiesOfPickedPhotos';

export type { PickedPicture };

export type PictureSource = 'camera' | 'library';

export interface PicturePicker {
  /** True if `pick` works only while the app handles a press on a button, as in browsers. */
  needsUserGesture: boolean;
  /**
   * Asks the user for permission to use the camera, if necessary. The result "blocked" means that
   * the user can give the permission only in the settings of the phone. The photo library needs no
   * permission, because the phone's photo picker gives the app only the chosen photos.
   */
  requestCameraPermission(): Promise<'granted' | 'denied' | 'blocked'>;
  /**
   * Lets the user take one photo with the camera, or choose up to `max` photos from the photo
   * library. Returns an empty list if the user cancels.
   */
  pick(source: PictureSource, max: number): Promise<PickedPicture[]>;
  openSettings(): Promise<void>;
  /**
   * Deletes the temporary copies of the pictures that the user has picked. The original pictures
   * stay on the device.
   */
  deleteCopies(): void;
}

/**
 * Has no `quality`, so that phones copy a photo unchanged. With this option, Android would load the
 * whole photo into memory.
 */
const options: ImagePickerOptions = { mediaTypes: ['images'] };

/** Prepares one photo after another to save memory. */
async function toPickedPictures({ assets }: ImagePickerResult): Promise<PickedPicture[]> {
  const pictures: PickedPicture[] = [];
  for (const photo of assets ?? []) pictures.push(await copiesOfPickedPhotos.prepareUpload(photo));
  return pictures;
}

/**
 * Picks pictures on phones and in browsers. A browser opens its file dialog and needs no
 * permission.
 */
export const picturePicker: PicturePicker = {
  needsUserGesture: copiesOfPickedPhotos.needsUserGesture,
  async requestCameraPermission() {
    const { granted, canAskAgain } = await requestCameraPermissionsAsync();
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
  deleteCopies: copiesOfPickedPhotos.deleteCopies,
};
