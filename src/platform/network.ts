/** Whether the device has a connection; it says nothing about the back end behind it. */
export interface Network {
  isConnected(): Promise<boolean>;
  /** Reports the present state soon, then every change, until the returned function is called. */
  onChange(report: (connected: boolean) => void): () => void;
}

export const network: Network = {
  isConnected: async () => navigator.onLine,
  onChange(report) {
    const tell = () => report(navigator.onLine);
    queueMicrotask(tell);
    window.addEventListener('online', tell);
    window.addEventListener('offline', tell);
    return () => {
      window.removeEventListener('online', tell);
      window.removeEventListener('offline', tell);
    };
  },
};
