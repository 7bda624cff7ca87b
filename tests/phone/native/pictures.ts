import { mkdirSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { folder, ios } from '../device/hardware';
import { nativeModule } from './expo';
import { addressOf } from './files';

const granted = async () => ({
  status: 'granted',
  granted: true,
  canAskAgain: true,
  expires: 'never',
});

/** A copy of the chosen picture: Android tells the original's type, though it has made a JPEG of it. */
async function picked() {
  const copies = join(folder('cache'), 'ImagePicker');
  mkdirSync(copies, { recursive: true });
  const path = join(copies, 'picked.jpg');
  writeFileSync(path, 'a picture');
  const mimeType = ios ? 'image/jpeg' : 'image/heic';
  const asset = { uri: addressOf(path), width: 10, height: 10, type: 'image', mimeType };
  return { canceled: false, assets: [asset] };
}

export const ExponentImagePicker = nativeModule({
  requestCameraPermissionsAsync: granted,
  requestMediaLibraryPermissionsAsync: granted,
  getCameraPermissionsAsync: granted,
  getMediaLibraryPermissionsAsync: granted,
  launchImageLibraryAsync: picked,
  launchCameraAsync: picked,
});
