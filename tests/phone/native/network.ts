import { state } from '../device/phoneState';
import { inBackground } from './background';
import { defineNativeModule } from './expo';

const networkState = () => ({
  type: state.online ? 'WIFI' : 'NONE',
  isConnected: state.online,
  isInternetReachable: state.online,
});

export const ExpoNetwork = defineNativeModule({
  getNetworkStateAsync: () => inBackground(networkState),
});

/** Callbacks that abort the running requests when the connection is lost. */
export const onDisconnect = new Set<() => void>();

export function setOnline(online: boolean) {
  state.online = online;
  if (!online) for (const abort of onDisconnect) abort();
  ExpoNetwork.emit('onNetworkStateChanged', networkState());
}
