import { useEffect, useState } from 'react';
import type { Picture } from '@/database/tables/jsonColumnContents';
import { useOnline } from '@/store/ranchDataHooks';
import { useAppDispatch } from '@/store/store';
import { createPictureUploader, type UploadState } from './createPictureUploader';
import { uploadPicture } from './uploadMedia';
import type { FormPicture } from './useFormPictures';

/**
 * Uploads the pictures of a form as soon as the user has picked them. `finish` returns the ids with which
 * the record is saved.
 * `const uploads = usePictureUploads(pictures, animal.media)`
 */
export function usePictureUploads(
  pictures: readonly FormPicture[],
  stored: readonly Picture[] = [],
) {
  const dispatch = useAppDispatch();
  const [state, setState] = useState<UploadState>({ loading: false, failures: {} });
  const [uploadMissing] = useState(() =>
    createPictureUploader(stored, (picture) => dispatch(uploadPicture(picture)), setState),
  );
  const online = useOnline();
  // biome-ignore lint/correctness/useExhaustiveDependencies: a new connection starts uploads, too
  useEffect(() => void uploadMissing(pictures), [uploadMissing, pictures, online]);

  return {
    ...state,
    retry: () => void uploadMissing(pictures),
    /**
     * Uploads the missing pictures and returns the ids of all pictures. Rejects with a message for
     * the user if an upload fails.
     */
    async finish() {
      const { failures, serverIds } = await uploadMissing(pictures);
      const [failure] = Object.values(failures);
      if (failure) throw new Error(failure);
      return serverIds;
    },
  };
}
