import { useEffect, useEffectEvent, useState } from 'react';
import type { Picture } from '@/database/tables/types';
import { type Dispatch, type State, useAppDispatch, useAppSelector } from '@/store/store';
import { keepUploaded, uploadPicture } from './uploadMedia';
import { type UploadState, uploadQueue } from './uploadQueue';
import { type FormPicture, fileNameOf } from './usePictures';

/**
 * Uploads what a form holds as soon as it is picked. `ids` are what the record is saved with, once
 * `loading` is over. `const uploads = usePictureUploads(pictures, animal.media)`
 */
export function usePictureUploads(
  pictures: readonly FormPicture[],
  stored: readonly Picture[] = [],
) {
  const dispatch = useAppDispatch();
  const uploaded = useAppSelector(({ uploadMedia }) => uploadMedia.uploadedMedia);
  const [state, setState] = useState<UploadState>({ loading: false, failures: {} });
  const [send] = useState(() =>
    uploadQueue<FormPicture>((picture) => dispatch(uploadPicture(picture)), fileNameOf, setState),
  );
  const names = new Set(pictures.map(fileNameOf));
  const isHeld = (media: Picture) => names.has(fileNameOf(media));

  const settle = () =>
    dispatch((change: Dispatch, getState: () => State) => {
      const { uploadedMedia } = getState().uploadMedia;
      const kept = uploadedMedia.filter(isHeld);
      if (kept.length < uploadedMedia.length) change(keepUploaded(kept));
      send(pictures, kept.map(fileNameOf));
    });

  const begin = useEffectEvent(() => void dispatch(keepUploaded(stored)));
  useEffect(() => begin(), []);
  const changed = useEffectEvent(settle);
  // biome-ignore lint/correctness/useExhaustiveDependencies: what changed is the list
  useEffect(() => changed(), [pictures]);

  return {
    ...state,
    /** Without those that were taken away while they were under way. */
    ids: uploaded.filter(isHeld).map(({ id }) => id),
    retry: settle,
  };
}
