import { network } from '@/platform/network';

/**
 * Returns whether the device has a connection to the network. Even then, the server may be
 * unreachable.
 */
export const isOnline = () => network.isConnected().catch(() => false);
