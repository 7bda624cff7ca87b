import { t } from '@/localization/i18n';

export interface UploadState {
  /** Some answer is still awaited, so what belongs to the pictures is not complete. */
  loading: boolean;
  /** What went wrong, by file name. Such a picture is sent again with the next change. */
  failures: Readonly<Record<string, string>>;
}

/**
 * Sends pictures side by side, each once: one that is under way is not sent again however often the
 * list changes. `send` gives what the back end made of it; nothing means that nothing was sent.
 */
export function pictureUploader<Picture>(
  send: (picture: Picture) => Promise<readonly unknown[]>,
  nameOf: (picture: Picture) => string,
  report: (state: UploadState) => void,
) {
  const underWay = new Map<string, Promise<void>>();
  let failures: Record<string, string> = {};
  const tell = () => report({ loading: underWay.size > 0, failures });

  const start = async (picture: Picture) => {
    const name = nameOf(picture);
    try {
      const made = await send(picture);
      if (made.length === 0) failures = { ...failures, [name]: t('NO_INTERNET') };
    } catch (error) {
      failures = { ...failures, [name]: error instanceof Error ? error.message : String(error) };
    }
    underWay.delete(name);
    tell();
  };

  /**
   * Hands over the whole list, with the names that the back end already has. Once every answer is
   * there, it gives what went wrong.
   */
  return async (pictures: readonly Picture[], uploaded: readonly string[]) => {
    const missing = pictures.filter((picture) => {
      const name = nameOf(picture);
      return !underWay.has(name) && !uploaded.includes(name);
    });
    failures = {};
    for (const picture of missing) underWay.set(nameOf(picture), start(picture));
    tell();
    await Promise.all(underWay.values());
    return failures;
  };
}
