import type { PickedPicture, PicturePicker } from '../../src/platform/picturePicker';

/** What the device answers next, and what it was asked for. */
export const photoAlbum = {
  permission: 'granted' as Awaited<ReturnType<PicturePicker['requestPermission']>>,
  picked: [] as PickedPicture[],
  asked: [] as string[],
  /** The library hands over no file, but an error. */
  fails: false,
};

export const picturePicker: PicturePicker = {
  needsUserGesture: false,
  requestPermission: async () => photoAlbum.permission,
  async pick(source, most) {
    photoAlbum.asked.push(`${source} ${most}`);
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
