import { state } from '../device/phoneState';
import { inBackground } from './background';
import { defineNativeModule } from './expo';

const connection = () => ({
  type: state.online ? 'WIFI' : 'NONE',
  isConnected: state.online,
  isInternetReachable: state.online,
});

export const ExpoNetwork = defineNativeModule({
  getNetworkStateAsync: () => inBackground(connection),
});

/** What runs when the line breaks: requests that wait for an answer. */
export const onDisconnect = new Set<() => void>();

export function setOnline(online: boolean) {
  state.online = online;
  if (!online) for (const end of onDisconnect) end();
  ExpoNetwork.emit('onNetworkStateChanged', connection());
}
