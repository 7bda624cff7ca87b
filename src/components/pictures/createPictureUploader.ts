import { t } from '@/localization/i18n';
import { toErrorMessage } from '../hooks/toErrorMessage';

export interface UploadState {
  /** True until the server has responded to all uploads. */
  loading: boolean;
  /**
   * Error messages of failed uploads, by file name. These uploads are retried when the list of
   * pictures changes.
   */
  failures: Readonly<Record<string, string>>;
}

/**
 * Returns a function that uploads pictures in parallel. A picture whose upload is running is not
 * sent a second time. `send` returns the pictures that the server has stored, or an empty list
 * while offline.
 */
export function createPictureUploader<Picture>(
  send: (picture: Picture) => Promise<readonly unknown[]>,
  nameOf: (picture: Picture) => string,
  report: (state: UploadState) => void,
) {
  const running = new Map<string, Promise<void>>();
  let failures: Record<string, string> = {};
  const reportState = () => report({ loading: running.size > 0, failures });

  const upload = async (picture: Picture) => {
    const name = nameOf(picture);
    try {
      const stored = await send(picture);
      if (stored.length === 0) failures = { ...failures, [name]: t('NO_INTERNET') };
    } catch (error) {
      failures = { ...failures, [name]: toErrorMessage(error) };
    }
    running.delete(name);
    reportState();
  };

  /**
   * Uploads all pictures whose names are not in `uploaded`. When all uploads have ended, it returns
   * the error messages by file name.
   */
  return async (pictures: readonly Picture[], uploaded: readonly string[]) => {
    const missing = pictures.filter((picture) => {
      const name = nameOf(picture);
      return !running.has(name) && !uploaded.includes(name);
    });
    failures = {};
    for (const picture of missing) running.set(nameOf(picture), upload(picture));
    reportState();
    await Promise.all(running.values());
    return failures;
  };
}
