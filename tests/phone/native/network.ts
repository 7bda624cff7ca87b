import { state } from '../device/hardware';
import { inBackground } from './background';
import { nativeModule } from './expo';

const connection = () => ({
  type: state.online ? 'WIFI' : 'NONE',
  isConnected: state.online,
  isInternetReachable: state.online,
});

export const ExpoNetwork = nativeModule({
  getNetworkStateAsync: () => inBackground(connection),
});

/** What runs when the line breaks: requests that wait for an answer. */
export const onDisconnect = new Set<() => void>();

export function connect(online: boolean) {
  state.online = online;
  if (!online) for (const end of onDisconnect) end();
  ExpoNetwork.emit('onNetworkStateChanged', connection());
}
