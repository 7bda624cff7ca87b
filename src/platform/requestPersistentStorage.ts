/**
 * Asks the browser to keep the app's stored data permanently. Some browsers otherwise delete it
 * after a week without a visit, or when the disk is full.
 */
export function requestPersistentStorage(): void {
  // Browsers provide `navigator.storage` only on pages that were loaded over HTTPS.
  void navigator.storage?.persist().catch(console.log);
}
