import type { Picture } from '@/database/tables/jsonColumnContents';
import { appendFormFile } from '@/platform/appendFormFile';
import { api } from '@/services/api';
import { isOnline } from '@/services/http/hasNetworkConnection';
import { requireSuccess } from '@/services/http/responseEnvelopeAndErrors';
import { createAsyncAction } from '@/store/asyncAction';
import { type FormPicture, fileNameOf } from './useFormPictures';

/**
 * Uploads a picture and returns it as the server has stored it. Returns an empty list while
 * offline.
 */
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

export const uploadPicture = createAsyncAction('ADD_UPLOAD_MEDIA', uploadMedia, {
  success: (media) => media,
});
