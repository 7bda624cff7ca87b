import { state } from '../device/phoneState';
import { defineNativeModule } from './expoModuleClasses';
import { runAfterRandomDelay } from './runAfterRandomDelay';

const networkState = () => ({
  type: state.online ? 'WIFI' : 'NONE',
  isConnected: state.online,
  isInternetReachable: state.online,
});

export const ExpoNetwork = defineNativeModule({
  getNetworkStateAsync: () => runAfterRandomDelay(networkState),
});

/** Callbacks that abort the running requests when the connection is lost. */
export const abortRequestCallbacks = new Set<() => void>();

export function setOnline(online: boolean) {
  state.online = online;
  if (!online) for (const abort of abortRequestCallbacks) abort();
  ExpoNetwork.emit('onNetworkStateChanged', networkState());
}
