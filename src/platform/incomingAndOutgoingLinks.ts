/** Receives links that open the app, for example from emails, and opens links to other websites. */
export interface Links {
  /**
   * Calls `open` with the link that has started the app, if there is one, and with every link that
   * the user taps later. Returns a function that stops the calls.
   */
  onOpen(open: (link: string) => void): () => void;
  /** Opens an address in another app, such as the browser or the email app. */
  openExternally(address: string): void;
}

/**
 * Address with which the browser has opened the app. It is stored here because the navigation
 * library replaces it later.
 */
const initialAddress = window.location.href;

export const links: Links = {
  onOpen(open) {
    // Every call of `onOpen` reports the link that has opened the app, because the app may have
    // failed to start after the first call.
    if (initialAddress.includes('redirectTo=')) queueMicrotask(() => open(initialAddress));
    return () => {};
  },
  openExternally: (address) => void window.open(address, '_blank', 'noopener'),
};
