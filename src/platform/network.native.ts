import { addNetworkStateListener, getNetworkStateAsync } from 'expo-network';
import type { Network } from './network';

export const network: Network = {
  isConnected: async () => (await getNetworkStateAsync()).isConnected === true,
  onChange(report) {
    void getNetworkStateAsync().then((state) => report(state.isConnected === true));
    const subscription = addNetworkStateListener((state) => report(state.isConnected === true));
    return () => subscription.remove();
  },
};
