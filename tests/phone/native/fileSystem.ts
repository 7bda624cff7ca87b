import {
  copyFileSync,
  existsSync,
  mkdirSync,
  readdirSync,
  readFileSync,
  renameSync,
  rmSync,
  statSync,
  writeFileSync,
} from 'node:fs';
import { basename, dirname } from 'node:path';
import { isIos, makeFolder, state, writeToPhoneLog } from '../device/phoneState';
import { defineNativeModule, SharedObject } from './expoModuleClasses';
import { NativeError, runAfterRandomDelay } from './runAfterRandomDelay';
import { sendHttpRequest } from './sendHttpRequest';

export const toFileUri = (path: string) => `file://${path}`;

/**
 * Converts a file URI to a path. Throws if the path is outside the phone's folder, as an app has no
 * access there.
 */
export function pathOf(uri: string): string {
  const path = decodeURIComponent(uri.replace(/^file:\/\//, '').replace(/\/$/, ''));
  if (!path.startsWith(makeFolder()))
    throw new NativeError('ERR_INVALID_PERMISSION', `Missing permission to access ${path}`);
  return path;
}

class Path extends SharedObject {
  constructor(public uri: string) {
    super();
  }
  get path() {
    return pathOf(this.uri);
  }
  validatePath() {}
  delete() {
    if (!existsSync(this.path))
      throw new NativeError('ERR_UNABLE_TO_DELETE', `uri '${this.uri}' does not exist`);
    rmSync(this.path, { recursive: true });
  }
}

/** Returns the URI for a copied or moved file. If `to` is a folder, the file keeps its name. */
function targetUri(from: Path, to: Path, { overwrite = false } = {}) {
  const isFolder = existsSync(to.path) && statSync(to.path).isDirectory();
  const uri = isFolder ? `${to.uri.replace(/\/$/, '')}/${basename(from.path)}` : to.uri;
  if (existsSync(pathOf(uri)) && !overwrite)
    throw new NativeError('ERR_DESTINATION_ALREADY_EXISTS', 'Destination already exists');
  return uri;
}

interface CreateOptions {
  overwrite?: boolean;
  intermediates?: boolean;
  idempotent?: boolean;
}

class FileSystemFile extends Path {
  get exists() {
    return existsSync(this.path) && statSync(this.path).isFile();
  }
  get size() {
    return this.exists ? statSync(this.path).size : 0;
  }
  create({ overwrite, intermediates }: CreateOptions = {}) {
    if (intermediates) mkdirSync(dirname(this.path), { recursive: true });
    if ((this.exists && !overwrite) || !existsSync(dirname(this.path)))
      throw new NativeError('ERR_UNABLE_TO_CREATE', 'file already exists or could not be created');
    writeFileSync(this.path, '');
  }
  write = (text: string) =>
    runAfterRandomDelay(() => {
      writeFileSync(this.path, state.isFull ? '' : text);
      if (state.isFull) throw new Error('No space left on device');
    });
  copy = (to: Path, options?: { overwrite?: boolean }) =>
    runAfterRandomDelay(() => copyFileSync(this.path, pathOf(targetUri(this, to, options))));
  move = (to: Path, options?: { overwrite?: boolean }) =>
    runAfterRandomDelay(() => {
      const uri = targetUri(this, to, options);
      renameSync(this.path, pathOf(uri));
      this.uri = uri;
    });
  text = () => runAfterRandomDelay(() => readFileSync(this.path, 'utf8'));
  canPreview = async () => isIos;
  async preview() {
    if (!isIos) throw new NativeError('ERR_UNABLE_TO_PREVIEW', 'No app can show this file');
    writeToPhoneLog(`→ shows ${basename(this.path)}`);
  }
}

class FileSystemDirectory extends Path {
  get exists() {
    return existsSync(this.path) && statSync(this.path).isDirectory();
  }
  create({ intermediates, idempotent }: CreateOptions = {}) {
    if (this.exists && idempotent) return;
    if (this.exists || (!intermediates && !existsSync(dirname(this.path))))
      throw new NativeError(
        'ERR_UNABLE_TO_CREATE',
        'directory already exists or could not be created',
      );
    mkdirSync(this.path, { recursive: true });
  }
  listAsRecords() {
    return readdirSync(this.path, { withFileTypes: true }).map((entry) => ({
      isDirectory: entry.isDirectory(),
      uri: `${this.uri.replace(/\/$/, '')}/${entry.name}`,
    }));
  }
}

async function downloadFileAsync(
  url: string,
  to: Path,
  { headers = {}, idempotent }: { headers?: Record<string, string>; idempotent?: boolean } = {},
) {
  if (existsSync(to.path) && !idempotent)
    throw new NativeError('ERR_DESTINATION_ALREADY_EXISTS', 'Destination already exists');
  const { status, body } = await sendHttpRequest(url, { headers: Object.entries(headers) });
  if (status < 200 || status > 299)
    throw new NativeError('ERR_UNABLE_TO_DOWNLOAD', `response has status: ${status}`);
  writeFileSync(to.path, body);
  writeToPhoneLog(`→ ${body.length} bytes in ${to.path}`);
  return to.uri;
}

const documents = makeFolder('documents');
const cache = makeFolder('cache');

export const folderUris = {
  documentsDir: toFileUri(`${documents}/`),
  cacheDir: toFileUri(`${cache}/`),
};

export const FileSystem = defineNativeModule({
  FileSystemFile,
  FileSystemDirectory,
  FileSystemUploadTask: SharedObject,
  FileSystemDownloadTask: SharedObject,
  FileSystemWatcher: SharedObject,
  downloadFileAsync,
  documentDirectory: folderUris.documentsDir,
  cacheDirectory: folderUris.cacheDir,
  bundleDirectory: folderUris.documentsDir,
  appleSharedContainers: {},
  totalDiskSpace: 1e11,
  availableDiskSpace: 1e10,
  info: (uri: string) => ({
    exists: existsSync(pathOf(uri)),
    isDirectory: existsSync(pathOf(uri)) ? statSync(pathOf(uri)).isDirectory() : null,
  }),
});
