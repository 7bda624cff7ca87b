/** The browser page in which the app runs. */
export interface PageReloadAndStorage {
  /** Reloads the app from the server, which may have a newer version. */
  reload(): void;
  /**
   * Asks the browser to keep the app's stored data permanently. Some browsers otherwise delete it
   * after a week without a visit, or when the disk is full.
   */
  requestPersistentStorage(): void;
}

export const pageReloadAndStorage: PageReloadAndStorage = {
  reload: () => location.reload(),
  requestPersistentStorage() {
    // Browsers provide `navigator.storage` only on pages that were loaded over HTTPS.
    void navigator.storage?.persist().catch(console.log);
  },
};
