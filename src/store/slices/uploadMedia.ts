import type { Picture } from '@/database/tables/types';
import { append } from '../lists';
import { createSlice, load } from '../slice';

/** The pictures of the animal that is being edited. */
const initial: { loading: boolean; uploadedMedia: Picture[] } = {
  loading: false,
  uploadedMedia: [],
};

export const uploadMediaReducer = createSlice(
  initial,
  load('ADD_UPLOAD_MEDIA', 'loading', ({ uploadedMedia }, media) => ({
    uploadedMedia: append(uploadedMedia, media),
  })),
  load('UPDATE_UPLOAD_MEDIA', 'loading', (_, media) => ({ uploadedMedia: [...media] })),
  { LOGOUT_SUCCESS: () => initial },
);
