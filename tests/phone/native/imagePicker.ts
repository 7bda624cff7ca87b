import { randomUUID } from 'node:crypto';
import { copyFileSync, mkdirSync, statSync } from 'node:fs';
import { join } from 'node:path';
import { isIos, makeFolder, reportFault, state } from '../device/phoneState';
import { getTopSheetOrAllViews } from '../device/simulatedSheets';
import { rootViews } from '../device/viewTree';
import { defineNativeModule } from './expoModuleClasses';
import { toFileUri } from './fileSystem';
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

const PICTURE = 'tests/phone/native/picture.jpg';

/**
 * Copies the test picture into the cache under a random name, as the image picker does, and returns
 * it.
 */
function copyPicture() {
  if (state.isFull) throw new NativeError('ERR_FAILED_TO_WRITE_FILE', 'Failed to write a file');
  const copies = join(makeFolder('cache'), 'ImagePicker');
  mkdirSync(copies, { recursive: true });
  const path = join(copies, `${randomUUID()}${isIos ? '.jpg' : '.jpeg'}`);
  copyFileSync(PICTURE, path);
  const asset = { uri: toFileUri(path), width: 10, height: 10, type: 'image' };
  // Android returns the MIME type of the original, although the copy is a JPEG.
  return isIos
    ? { ...asset, mimeType: 'image/jpeg', fileSize: statSync(path).size }
    : { ...asset, mimeType: 'image/heic' };
}

/**
 * Time between the end of the picker and its result. A phone first loads each photo, also from the
 * cloud, and compresses it.
 */
const PREPARATION_MS = 300;

let isBusy = false;

async function pick() {
  // While a sheet is closing, iOS can't show the picker, and the call never returns.
  if (isIos && getTopSheetOrAllViews(rootViews()).length === 0) {
    reportFault('an iPhone shows no image picker while a sheet is closing');
    return new Promise(() => {});
  }
  // Android opens the picker again only after it has returned the photos of the last call.
  if (isBusy) return { canceled: true, assets: null };
  isBusy = !isIos;
  try {
    const asset = await runAfterRandomDelay(copyPicture);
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
