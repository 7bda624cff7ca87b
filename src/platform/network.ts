/**
 * Tells whether the device has a connection to the network. Even then, the server may be
 * unreachable.
 */
export interface Network {
  isConnected(): Promise<boolean>;
  /**
   * Calls `report` with true if the device has a connection and with false if not: once at first,
   * and then after every change. Returns a function that stops the calls.
   */
  onChange(report: (connected: boolean) => void): () => void;
}

export const network: Network = {
  isConnected: async () => navigator.onLine,
  onChange(report) {
    const reportState = () => report(navigator.onLine);
    queueMicrotask(reportState);
    window.addEventListener('online', reportState);
    window.addEventListener('offline', reportState);
    return () => {
      window.removeEventListener('online', reportState);
      window.removeEventListener('offline', reportState);
    };
  },
};
