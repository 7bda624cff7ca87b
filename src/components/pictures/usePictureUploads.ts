import { useEffect, useEffectEvent, useState } from 'react';
import type { Picture } from '@/database/tables/jsonTypes';
import { type Dispatch, type State, useAppDispatch, useAppSelector } from '@/store/store';
import { pictureUploader, type UploadState } from './pictureUploader';
import { setUploadedMedia, uploadPicture } from './uploadMedia';
import { type FormPicture, fileNameOf } from './usePictures';

/**
 * Uploads what a form holds as soon as it is picked. The record is saved with what `finish` gives.
 * `const uploads = usePictureUploads(pictures, animal.media)`
 */
export function usePictureUploads(
  pictures: readonly FormPicture[],
  stored: readonly Picture[] = [],
) {
  const dispatch = useAppDispatch();
  const uploaded = useAppSelector(({ uploadMedia }) => uploadMedia.uploadedMedia);
  const [state, setState] = useState<UploadState>({ loading: false, failures: {} });
  const [send] = useState(() =>
    pictureUploader<FormPicture>(
      (picture) => dispatch(uploadPicture(picture)),
      fileNameOf,
      setState,
    ),
  );
  const names = pictures.map(fileNameOf);
  const placeOf = (media: Picture) => names.indexOf(fileNameOf(media));
  const isHeld = (media: Picture) => placeOf(media) >= 0;

  const settle = () =>
    dispatch((change: Dispatch, getState: () => State) => {
      const { uploadedMedia } = getState().uploadMedia;
      const kept = uploadedMedia.filter(isHeld);
      if (kept.length < uploadedMedia.length) change(setUploadedMedia(kept));
      return send(pictures, kept.map(fileNameOf));
    });
  /** In the order of the form: uploads finish in any order. */
  const idsOf = (media: readonly Picture[]) =>
    media
      .filter(isHeld)
      .sort((one, other) => placeOf(one) - placeOf(other))
      .map(({ id }) => id);

  const begin = useEffectEvent(() => void dispatch(setUploadedMedia(stored)));
  useEffect(() => begin(), []);
  const changed = useEffectEvent(settle);
  // biome-ignore lint/correctness/useExhaustiveDependencies: what changed is the list
  useEffect(() => void changed(), [pictures]);

  return {
    ...state,
    /** Without those that were taken away while they were under way. */
    ids: idsOf(uploaded),
    retry: () => void settle(),
    /** Sends what is missing, and fails in words when a picture can't be sent. */
    async finish() {
      const [failure] = Object.values(await settle());
      if (failure) throw new Error(failure);
      return dispatch((_: Dispatch, getState: () => State) =>
        idsOf(getState().uploadMedia.uploadedMedia),
      );
    },
  };
}
