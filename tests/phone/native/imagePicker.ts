import { randomUUID } from 'node:crypto';
import { copyFileSync, mkdirSync, statSync } from 'node:fs';
import { join } from 'node:path';
import { isIos, makeFolder, reportFault } from '../device/phoneState';
import { frontViews } from '../device/sheets';
import { rootViews } from '../device/viewTree';
import { inBackground } from './background';
import { defineNativeModule } from './expo';
import { toFileUri } from './fileSystem';

const granted = async () => ({
  status: 'granted',
  granted: true,
  canAskAgain: true,
  expires: 'never',
});

const PICTURE = 'tests/phone/native/picture.jpg';

/** The picker copies the chosen picture under a new name. */
function picked() {
  const copies = join(makeFolder('cache'), 'ImagePicker');
  mkdirSync(copies, { recursive: true });
  const path = join(copies, `${randomUUID()}${isIos ? '.jpg' : '.jpeg'}`);
  copyFileSync(PICTURE, path);
  const asset = { uri: toFileUri(path), width: 10, height: 10, type: 'image' };
  // Android tells the type of the original, though the copy is a JPEG.
  return isIos
    ? { ...asset, mimeType: 'image/jpeg', fileSize: statSync(path).size }
    : { ...asset, mimeType: 'image/heic' };
}

let isOpen = false;

async function pick() {
  // An iPhone can't present the picker over a sheet that is closing, and never answers.
  if (isIos && frontViews(rootViews()).length === 0) {
    reportFault('an iPhone shows no pictures to choose from while a sheet is closing');
    return new Promise(() => {});
  }
  if (isOpen) return { canceled: true, assets: null };
  isOpen = true;
  const asset = await inBackground(picked);
  isOpen = false;
  return { canceled: false, assets: [asset] };
}

export const ExponentImagePicker = defineNativeModule({
  requestCameraPermissionsAsync: granted,
  requestMediaLibraryPermissionsAsync: granted,
  getCameraPermissionsAsync: granted,
  getMediaLibraryPermissionsAsync: granted,
  launchImageLibraryAsync: pick,
  launchCameraAsync: pick,
});
