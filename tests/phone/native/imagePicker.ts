import { Buffer } from 'node:buffer';
import { randomUUID } from 'node:crypto';
import { mkdirSync, readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { isIos, makeFolder, reportFault, state } from '../device/phoneState';
import { getTopSheetOrAllViews } from '../device/simulatedSheets';
import { defineNativeModule, SharedObject } from './expoModuleClasses';
import { pathOf, toFileUri } from './fileSystem';
import { NativeError, runAfterRandomDelay } from './runAfterRandomDelay';

/**
 * Returns whether the user allows access to the camera. After a refusal, the phone does not ask
 * again.
 */
const requestCameraPermission = async () => ({
  status: state.isCameraAllowed ? 'granted' : 'denied',
  granted: state.isCameraAllowed,
  canAskAgain: state.isCameraAllowed,
  expires: 'never',
});

/** A photo with 24 megapixels, as newer phones take them. */
const PHOTO = { width: 5712, height: 4284, bytes: 7_000_000 };

/** Stores a file in the cache under a random name, as the image modules do. Returns its URI. */
function storeInCache(folder: string, extension: string, content: Buffer) {
  if (state.isFull) throw new NativeError('ERR_FAILED_TO_WRITE_FILE', 'Failed to write a file');
  const copies = join(makeFolder('cache'), folder);
  mkdirSync(copies, { recursive: true });
  const path = join(copies, randomUUID() + extension);
  writeFileSync(path, content);
  return toFileUri(path);
}

/** Copies a photo unchanged into the cache, and returns it. */
function copyPhoto() {
  const { width, height, bytes } = PHOTO;
  // Android's copy has the extension of a JPEG file, whatever the file type of the photo.
  const uri = storeInCache('ImagePicker', isIos ? '.heic' : '.jpeg', Buffer.alloc(bytes));
  return { uri, width, height, type: 'image', mimeType: 'image/heic', fileSize: bytes };
}

/**
 * Time between the end of the picker and its result. A phone first loads each photo, also from the
 * cloud.
 */
const PREPARATION_MS = 300;

let isBusy = false;

async function pick() {
  // While a sheet is closing, iOS can't show the picker, and the call never returns.
  if (isIos && getTopSheetOrAllViews().length === 0) {
    reportFault('an iPhone shows no image picker while a sheet is closing');
    return new Promise(() => {});
  }
  // Android opens the picker again only after it has returned the photos of the last call.
  if (isBusy) return { canceled: true, assets: null };
  isBusy = !isIos;
  try {
    const asset = await runAfterRandomDelay(copyPhoto);
    await new Promise((resolve) => setTimeout(resolve, PREPARATION_MS));
    return { canceled: false, assets: [asset] };
  } finally {
    isBusy = false;
  }
}

export const ExponentImagePicker = defineNativeModule({
  requestCameraPermissionsAsync: requestCameraPermission,
  launchImageLibraryAsync: pick,
  async launchCameraAsync() {
    if (state.isCameraAllowed) return pick();
    throw isIos
      ? new NativeError('ERR_MISSING_CAMERA_PERMISSION', 'Missing camera or camera roll permission')
      : new NativeError('ERR_USER_REJECTED_PERMISSIONS', 'User rejected permissions');
  },
});

/** A picture that was loaded with at most this width and height. */
class LoadedPicture extends SharedObject {
  constructor(
    private readonly content: Buffer,
    private readonly scale: number,
  ) {
    super();
  }
  saveAsync = () =>
    runAfterRandomDelay(() => {
      const bytes = Math.round(this.content.length * this.scale ** 2);
      return { uri: storeInCache('ImageManipulator', '.jpg', this.content.subarray(0, bytes)) };
    });
}

class ManipulatorContext extends SharedObject {
  constructor(
    private readonly uri: string,
    private readonly limits: { maxWidth?: number; maxHeight?: number } = {},
  ) {
    super();
  }
  renderAsync = () =>
    runAfterRandomDelay(() => {
      if (state.isPhotoDamaged)
        throw new NativeError('ERR_IMAGE_LOADING_FAILED', 'Could not load the image');
      const { maxWidth = Infinity, maxHeight = Infinity } = this.limits;
      const scale = Math.min(1, maxWidth / PHOTO.width, maxHeight / PHOTO.height);
      return new LoadedPicture(readFileSync(pathOf(this.uri)), scale);
    });
}

export const ExpoImageManipulator = defineNativeModule({
  Context: ManipulatorContext,
  Image: LoadedPicture,
  manipulate: (uri: string, limits?: { maxWidth?: number; maxHeight?: number }) =>
    new ManipulatorContext(uri, limits),
});
