import { existsSync, writeFileSync } from 'node:fs';
import { join, parse } from 'node:path';
import { makeFolder, writeToPhoneLog } from '../device/phoneState';
import { sendHttpRequest } from './sendHttpRequest';

const DOWNLOADS = '/storage/emulated/0/Download';

interface Options {
  addAndroidDownloads?: {
    useDownloadManager?: boolean;
    notification?: boolean;
    title?: string;
    path: string;
  };
}

/** Returns a path that does not exist yet, by adding a number: `Report-1.xlsx`. */
function findFreePath(path: string) {
  const { dir, name, ext } = parse(path);
  const candidates = [
    path,
    ...Array.from({ length: 9 }, (_, index) => join(dir, `${name}-${index + 1}${ext}`)),
  ];
  return candidates.find((candidate) => !existsSync(candidate)) ?? path;
}

/** Android's download manager in the native module of react-native-blob-util. */
export const downloadManager = {
  getConstants: () => ({ LegacyDownloadDir: DOWNLOADS }),
  fetchBlobForm() {},
  fetchBlob(
    { addAndroidDownloads: download }: Options,
    _task: string,
    _method: string,
    url: string,
    headers: Record<string, string>,
    _body: unknown,
    done: (failure: string | null, type?: string, path?: string) => void,
  ) {
    if (!download?.useDownloadManager || parse(download.path).dir !== DOWNLOADS)
      throw new Error(`SecurityException: Unsupported path ${download?.path}`);
    const fail = () => done(`Download manager failed to download from  ${url}. Status Code = 16`);
    void sendHttpRequest(url, { headers: Object.entries(headers) }).then(({ status, body }) => {
      if (status !== 200) return fail();
      const path = findFreePath(join(makeFolder(DOWNLOADS), parse(download.path).base));
      writeFileSync(path, body);
      if (download.notification) writeToPhoneLog(`→ notification: ${download.title}`);
      done(null, 'path', download.path);
    }, fail);
  },
};
