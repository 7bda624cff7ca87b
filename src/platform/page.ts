/** What an application asks of the browser that it runs in. */
export interface Page {
  /** Fetches the application anew: another version may be served by now. */
  reload(): void;
  /** Some browsers throw away what is stored after a week without a visit, or when the disk fills. */
  keepStored(): void;
}

export const page: Page = {
  reload: () => location.reload(),
  keepStored() {
    // Pages that came over plain HTTP can't ask.
    void navigator.storage?.persist().catch(console.log);
  },
};
