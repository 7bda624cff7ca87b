import type { Picture } from '@/database/tables/jsonColumnContents';
import { t } from '@/localization/i18n';
import { toErrorMessage } from '../hooks/toErrorMessage';
import type { FormPicture } from './useFormPictures';

type PictureId = FormPicture['id'];

export interface UploadState {
  /** True until the server has responded to the uploads of all pictures in the form. */
  loading: boolean;
  /**
   * Error messages of failed uploads, by the picture's id in the form. These uploads are retried
   * when the list of pictures changes.
   */
  failures: Readonly<Record<PictureId, string>>;
}

/**
 * Returns a function that uploads the pictures of a form. Each picture is uploaded once, even if
 * several pictures are added in quick succession. `stored` are the pictures that the server already
 * has. `send` returns an empty list if the phone is offline. `report` receives each new state.
 */
export function createPictureUploader(
  stored: readonly Picture[],
  send: (picture: FormPicture) => Promise<readonly Picture[]>,
  report: (state: UploadState) => void,
) {
  /** The server ids of uploaded pictures, by their ids in the form. */
  const serverIds = new Map<PictureId, number>(stored.map(({ id }) => [id, id]));
  const running = new Map<PictureId, Promise<void>>();
  /** The ids of the form's pictures. Uploads of pictures that the user has removed may still run. */
  let ids: PictureId[] = [];
  let failures: Record<PictureId, string> = {};
  const reportState = () => report({ loading: ids.some((id) => running.has(id)), failures });

  const upload = async (picture: FormPicture) => {
    const { id } = picture;
    let failure: string | undefined;
    try {
      const [uploaded] = await send(picture);
      if (uploaded) serverIds.set(id, uploaded.id);
      else failure = t('NO_INTERNET');
    } catch (error) {
      failure = toErrorMessage(error);
    }
    running.delete(id);
    if (failure && ids.includes(id)) failures = { ...failures, [id]: failure };
    reportState();
  };

  /**
   * Uploads the pictures that the server does not have yet. When the uploads of `pictures` have
   * ended, it returns the server ids and the error messages of failed uploads.
   */
  return async (pictures: readonly FormPicture[]) => {
    ids = pictures.map(({ id }) => id);
    failures = {};
    for (const picture of pictures) {
      if (!running.has(picture.id) && !serverIds.has(picture.id))
        running.set(picture.id, upload(picture));
    }
    reportState();
    await Promise.all(pictures.map(({ id }) => running.get(id)));
    return { failures, serverIds: pictures.flatMap(({ id }) => serverIds.get(id) ?? []) };
  };
}
