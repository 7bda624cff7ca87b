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
  /** In bytes, where the device knows it. */
  size?: number;
  /** The device can't draw the file. */
  damaged?: boolean;
}

export interface PicturePicker {
  /** Whether `pick` has to be called while a press is being handled. */
  needsUserGesture: boolean;
  /** Asks if need be. "blocked" can only be changed in the device's settings. */
  requestPermission(source: PictureSource): Promise<'granted' | 'denied' | 'blocked'>;
  /** One photo from the camera, or up to `most` from the library; none when the user turns back. */
  pick(source: PictureSource, most: number): Promise<PickedPicture[]>;
  openSettings(): Promise<void>;
  /** Leaves nothing of what was picked on the device but the originals. */
  deleteCopies(): void;
}

const options: ImagePickerOptions = {
  mediaTypes: ['images'],
  quality: 0.8,
  // An iPhone would hand over a format that few others can show.
  preferredAssetRepresentationMode: UIImagePickerPreferredAssetRepresentationMode.Compatible,
};

const picked = ({ assets }: ImagePickerResult): PickedPicture[] =>
  (assets ?? []).map((photo) => {
    const { mime = 'image/jpeg', size } = pickedPhotos.getFileInfo(photo);
    return { path: photo.uri, mime, size, damaged: photo.width === 0 };
  });

/** The same everywhere: a browser offers its file dialog and needs no permission. */
export const picturePicker: PicturePicker = {
  needsUserGesture: pickedPhotos.needsUserGesture,
  async requestPermission(source) {
    const ask =
      source === 'camera' ? requestCameraPermissionsAsync : requestMediaLibraryPermissionsAsync;
    // Access to a part of the library is access.
    const { granted, canAskAgain } = await ask();
    if (granted) return 'granted';
    return canAskAgain ? 'denied' : 'blocked';
  },
  pick: async (source, most) =>
    picked(
      source === 'camera'
        ? await launchCameraAsync(options)
        : await launchImageLibraryAsync({
            ...options,
            allowsMultipleSelection: most > 1,
            selectionLimit: most,
          }),
    ),
  openSettings,
  deleteCopies: pickedPhotos.deleteCopies,
};
