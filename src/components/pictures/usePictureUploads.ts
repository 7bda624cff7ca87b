import { useEffect, useEffectEvent, useState } from 'react';
import type { Picture } from '@/database/tables/jsonColumnContents';
import { useOnline } from '@/store/ranchDataHooks';
import { type Dispatch, type State, useAppDispatch, useAppSelector } from '@/store/store';
import { useScreenFocused } from '../hooks/useScreenFocused';
import { createPictureUploader, type UploadState } from './createPictureUploader';
import { setUploadedPicturesInStore, uploadPicture } from './uploadMedia';
import { type FormPicture, fileNameOf } from './useFormPictures';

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
  const uploaded = useAppSelector(({ uploadMedia }) => uploadMedia.uploadedMedia);
  const [state, setState] = useState<UploadState>({ loading: false, failures: {} });
  const [send] = useState(() =>
    createPictureUploader<FormPicture>(
      (picture) => dispatch(uploadPicture(picture)),
      fileNameOf,
      setState,
    ),
  );
  const names = pictures.map(fileNameOf);
  const positionOf = (media: Picture) => names.indexOf(fileNameOf(media));
  const isInForm = (media: Picture) => positionOf(media) >= 0;

  const uploadMissing = () =>
    dispatch((change: Dispatch, getState: () => State) => {
      const { uploadedMedia } = getState().uploadMedia;
      const remaining = uploadedMedia.filter(isInForm);
      if (remaining.length < uploadedMedia.length) change(setUploadedPicturesInStore(remaining));
      return send(pictures, remaining.map(fileNameOf));
    });
  /**
   * Returns the ids of uploaded pictures in the order of the form, because uploads can end in any
   * order.
   */
  const idsOf = (media: readonly Picture[]) =>
    media
      .filter(isInForm)
      .sort((first, second) => positionOf(first) - positionOf(second))
      .map(({ id }) => id);

  // The store contains the pictures of the visible form only. The user may have opened the form of
  // another animal above this one, for example after a notification.
  const visible = useScreenFocused();
  const initialize = useEffectEvent(() => void dispatch(setUploadedPicturesInStore(stored)));
  useEffect(() => {
    if (visible) initialize();
  }, [visible]);
  const online = useOnline();
  const uploadChanged = useEffectEvent(uploadMissing);
  // biome-ignore lint/correctness/useExhaustiveDependencies: a changed list and a new connection start uploads
  useEffect(() => {
    if (visible) void uploadChanged();
  }, [pictures, online, visible]);

  return {
    ...state,
    /**
     * Ids of the uploaded pictures, without pictures that the user has removed during the upload.
     */
    ids: idsOf(uploaded),
    retry: () => void uploadMissing(),
    /**
     * Uploads the missing pictures and returns all ids. Rejects with a message for the user if an
     * upload fails.
     */
    async finish() {
      const [failure] = Object.values(await uploadMissing());
      if (failure) throw new Error(failure);
      return dispatch((_: Dispatch, getState: () => State) =>
        idsOf(getState().uploadMedia.uploadedMedia),
      );
    },
  };
}
