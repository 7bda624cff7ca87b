import { device } from '@/platform/device';
import { pushNotifications } from '@/platform/pushNotifications';
import { api } from '@/services/api';
import { requireSuccess } from '@/services/http/responseEnvelopeAndErrors';
import { createAsyncAction } from '@/store/asyncAction';
import type { Dispatch } from '@/store/store';

const saveDeviceId = createAsyncAction('SAVE_DEVICE_ID', () => pushNotifications.getDeviceId(), {
  success: (deviceId) => ({ deviceId }),
});

/**
 * Registers this device for push notifications, unless `registeredIds` already contains its id.
 * Returns whether the device was registered now. Errors are only logged, because the app also works
 * without push notifications.
 */
export const saveDeviceIds =
  (registeredIds: string[] | null = []) =>
  async (dispatch: Dispatch) => {
    try {
      const deviceId = await dispatch(saveDeviceId());
      if (!deviceId || registeredIds?.includes(deviceId)) return false;
      requireSuccess(await api.ADD_DEVICE_ID({ deviceId, platform: device.os }));
      return true;
    } catch (error) {
      console.log('login saveDeviceIds exception error ', error);
      return false;
    }
  };
