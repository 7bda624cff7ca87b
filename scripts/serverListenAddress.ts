/** Address on which the development server and the bundler listen. */
export const serverListenAddress = process.env.HOST ?? '127.0.0.1';

/**
 * True if other devices in the network can connect to the development server. False if only this
 * computer can.
 */
export const isServerReachableFromNetwork = !['127.0.0.1', 'localhost', '::1'].includes(
  serverListenAddress,
);
