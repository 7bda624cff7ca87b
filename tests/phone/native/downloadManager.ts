import { existsSync, writeFileSync } from 'node:fs';
import { join, parse } from 'node:path';
import { log, makeFolder } from '../device/phoneState';
import { sendHttpRequest } from './http';

const DOWNLOADS = '/storage/emulated/0/Download';

interface Options {
  addAndroidDownloads?: {
    useDownloadManager?: boolean;
    notification?: boolean;
    title?: string;
    path: string;
  };
}

/** The download manager keeps a file that has the name already. */
function freeName(path: string) {
  const { dir, name, ext } = parse(path);
  const names = [
    path,
    ...Array.from({ length: 9 }, (_, at) => join(dir, `${name}-${at + 1}${ext}`)),
  ];
  return names.find((one) => !existsSync(one)) ?? path;
}

/** Android's download manager, as react-native-blob-util offers it. */
export const downloadManager = {
  getConstants: () => ({ LegacyDownloadDir: DOWNLOADS }),
  fetchBlobForm() {},
  fetchBlob(
    { addAndroidDownloads: wanted }: Options,
    _task: string,
    _method: string,
    url: string,
    headers: Record<string, string>,
    _body: unknown,
    done: (failure: string | null, type?: string, path?: string) => void,
  ) {
    if (!wanted?.useDownloadManager || parse(wanted.path).dir !== DOWNLOADS)
      throw new Error(`SecurityException: Unsupported path ${wanted?.path}`);
    const fail = () => done(`Download manager failed to download from  ${url}. Status Code = 16`);
    void sendHttpRequest(url, { headers: Object.entries(headers) }).then(({ status, body }) => {
      if (status !== 200) return fail();
      const path = freeName(join(makeFolder(DOWNLOADS), parse(wanted.path).base));
      writeFileSync(path, body);
      if (wanted.notification) log(`→ notification: ${wanted.title}`);
      done(null, 'path', wanted.path);
    }, fail);
  },
};
