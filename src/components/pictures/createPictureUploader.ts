import { t } from '@/localization/i18n';
import { toErrorMessage } from '../hooks/toErrorMessage';

export interface UploadState {
  /** True until the server has responded to the uploads of all pictures in the form. */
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
  /** Names of the form's pictures. Uploads of pictures that the user has removed may still run. */
  let names: string[] = [];
  let failures: Record<string, string> = {};
  const reportState = () => report({ loading: names.some((name) => running.has(name)), failures });

  const upload = async (picture: Picture) => {
    const name = nameOf(picture);
    let failure: string | undefined;
    try {
      if ((await send(picture)).length === 0) failure = t('NO_INTERNET');
    } catch (error) {
      failure = toErrorMessage(error);
    }
    running.delete(name);
    if (failure && names.includes(name)) failures = { ...failures, [name]: failure };
    reportState();
  };

  /**
   * Uploads all pictures whose names are not in `uploaded`. When the uploads of `pictures` have
   * ended, it returns their error messages by file name.
   */
  return async (pictures: readonly Picture[], uploaded: readonly string[]) => {
    names = pictures.map(nameOf);
    const missing = pictures.filter((picture) => {
      const name = nameOf(picture);
      return !running.has(name) && !uploaded.includes(name);
    });
    failures = {};
    for (const picture of missing) running.set(nameOf(picture), upload(picture));
    reportState();
    await Promise.all(names.map((name) => running.get(name)));
    return failures;
  };
}
