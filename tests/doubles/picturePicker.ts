import type { PickedPicture, PicturePicker } from '../../src/platform/picturePicker';

/** Picture library of the simulated phone. Tests set its permission and pictures. */
export const photoAlbum = {
  permission: 'granted' as Awaited<ReturnType<PicturePicker['requestPermission']>>,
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
  requestPermission: async () => photoAlbum.permission,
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
