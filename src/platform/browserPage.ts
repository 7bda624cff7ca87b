/** What an application asks of the browser that it runs in. */
export interface BrowserPage {
  /** Fetches the application anew: another version may be served by now. */
  reload(): void;
  /** Some browsers throw away what is stored after a week without a visit, or when the disk fills. */
  requestPersistentStorage(): void;
}

export const browserPage: BrowserPage = {
  reload: () => location.reload(),
  requestPersistentStorage() {
    // Pages that came over plain HTTP can't ask.
    void navigator.storage?.persist().catch(console.log);
  },
};
