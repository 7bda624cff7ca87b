/** Where the back end and the bundler listen. */
export const host = process.env.HOST ?? '127.0.0.1';

/** Whether others than this machine are let in. */
export const isReachableFromNetwork = !['127.0.0.1', 'localhost', '::1'].includes(host);
