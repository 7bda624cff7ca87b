import type { PickedPicture, PicturePicker } from '../../src/platform/picturePicker';

/** Camera and photo library of the simulated phone. Tests set the permission and the pictures. */
export const photoAlbum = {
  cameraPermission: 'granted' as Awaited<ReturnType<PicturePicker['requestCameraPermission']>>,
  picked: [] as PickedPicture[],
  /**
   * Calls that the app has made to the simulated picture picker, such as `library 3` for up to
   * three pictures from the library.
   */
  asked: [] as string[],
  /** If true, picking a picture throws an error. */
  fails: false,
};

export const picturePicker: PicturePicker = {
  needsUserGesture: false,
  requestCameraPermission: async () => photoAlbum.cameraPermission,
  async pick(source, maximum) {
    photoAlbum.asked.push(`${source} ${maximum}`);
    if (photoAlbum.fails) throw new Error('Unsupported file type');
    return photoAlbum.picked;
  },
  async openSettings() {
    photoAlbum.asked.push('settings');
  },
  deleteCopies() {
    photoAlbum.picked = [];
  },
};
