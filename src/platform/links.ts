/** Links lead from mails into the application, and from the application to pages elsewhere. */
export interface Links {
  /**
   * Reports the link that opened the application, if one did, and every later one. `repeated` is true for
   * one that had opened the application before: nobody may have tapped it this time.
   */
  onOpen(open: (link: string, repeated: boolean) => void): () => void;
  /** Shows an address outside the application. */
  openExternally(address: string): void;
}

/** The page's own address, read before the navigator replaces it by that of the first screen. */
const opened = window.location.href;

export const links: Links = {
  onOpen(open) {
    // An application that had to start twice has it still to do.
    if (opened.includes('redirectTo=')) queueMicrotask(() => open(opened, false));
    return () => {};
  },
  openExternally: (address) => void window.open(address, '_blank', 'noopener'),
};
