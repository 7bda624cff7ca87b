import { api } from '@/services/api';
import { createAsyncAction } from '@/store/asyncAction';

/** Requests the possible answers to the question how a new user has heard of the app. */
export const channelName = createAsyncAction(
  'GET_CHANNEL_NAME',
  async () =>
    ((await api.GET_CHANNEL_NAME()).result ?? []).map(({ id, name }) => ({ sv_id: id, name })),
  { success: (channels) => channels },
);
