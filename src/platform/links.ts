/** Handles links that open the app, for example from mails, and opens links to other websites. */
export interface Links {
  /**
   * Calls `open` with the link that started the app, if there is one, and with every later link.
   * `repeated` is true if the app was already started with this link before: the user may not have
   * tapped it this time. Returns a function that stops the calls.
   */
  onOpen(open: (link: string, repeated: boolean) => void): () => void;
  /** Opens an address outside the app. */
  openExternally(address: string): void;
}

/** Address with which the page was opened. The navigator replaces it later. */
const initialAddress = window.location.href;

export const links: Links = {
  onOpen(open) {
    // Every call reports the link again, because an earlier start of the app may have failed.
    if (initialAddress.includes('redirectTo=')) queueMicrotask(() => open(initialAddress, false));
    return () => {};
  },
  openExternally: (address) => void window.open(address, '_blank', 'noopener'),
};
