import type { Picture } from '@/database/tables/jsonTypes';
import { appendFormFile } from '@/platform/appendFormFile';
import { api } from '@/services/api';
import { isOnline } from '@/services/http/client';
import { requireSuccess } from '@/services/http/responseEnvelope';
import { asyncAction } from '@/store/asyncAction';
import type { Dispatch } from '@/store/store';
import { type FormPicture, fileNameOf } from './usePictures';

/** What the back end made of the picture; nothing when there is no connection. */
async function uploadMedia(picture: FormPicture): Promise<Picture[]> {
  if (!(await isOnline())) return [];
  const form = new FormData();
  form.append('type', '2');
  form.append('isPublic', 'false');
  await appendFormFile(form, 'file', {
    url: picture.url,
    name: fileNameOf(picture),
    type: picture.type ?? '',
  });
  const { result } = requireSuccess(await api.MEDIA_UPLOAD(form));
  return result ?? [];
}

/** Adds one picture to the uploaded ones. */
export const uploadPicture = asyncAction('ADD_UPLOAD_MEDIA', uploadMedia, {
  success: (media) => media,
});

/** Puts this list in the place of the uploaded ones, at once; the back end is not told. */
export const setUploadedMedia = (media: readonly Picture[]) => (dispatch: Dispatch) => {
  dispatch({ type: 'UPDATE_UPLOAD_MEDIA_SUCCESS', payload: media });
};
