import { device } from '@/platform/device';
import { pushNotifications } from '@/platform/pushNotifications';
import { api } from '@/services/api';
import { requireSuccess } from '@/services/http/responseEnvelope';
import { asyncAction } from '@/store/asyncAction';
import type { Dispatch } from '@/store/store';

const saveDeviceId = asyncAction('SAVE_DEVICE_ID', () => pushNotifications.getDeviceId(), {
  success: (deviceId) => ({ deviceId }),
});

/**
 * Has the back end send the user's pushes to this device, unless it is among the `known` ones; tells
 * whether it was new. Without pushes everything else works.
 */
export const saveDeviceIds =
  (known: string[] = []) =>
  async (dispatch: Dispatch) => {
    try {
      const deviceId = await dispatch(saveDeviceId());
      if (!deviceId || known.includes(deviceId)) return false;
      requireSuccess(await api.ADD_DEVICE_ID({ deviceId, platform: device.os }));
      return true;
    } catch (error) {
      console.log('login saveDeviceIds exception error ', error);
      return false;
    }
  };
