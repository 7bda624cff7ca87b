import type { Picture } from '@/database/tables/jsonColumnContents';
import { createSliceReducer } from '../createSliceReducer';
import { appendRecords } from '../listUpdates';

/** Pictures that the user has uploaded in animal forms since the sign-in. */
const initial: { uploadedMedia: Picture[] } = { uploadedMedia: [] };

export const uploadMediaReducer = createSliceReducer(initial, {
  ADD_UPLOAD_MEDIA_SUCCESS: ({ uploadedMedia }, media) => ({
    uploadedMedia: appendRecords(uploadedMedia, media),
  }),
  UPDATE_UPLOAD_MEDIA_SUCCESS: (_, media) => ({ uploadedMedia: [...media] }),
  LOGOUT_SUCCESS: () => initial,
});
