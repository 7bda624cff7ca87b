/** Address on which the development server and the bundler listen. */
export const host = process.env.HOST ?? '127.0.0.1';

/** True if other devices can connect, not only this computer. */
export const isReachableFromNetwork = !['127.0.0.1', 'localhost', '::1'].includes(host);
