/** Links lead from mails into the application, and from the application to pages elsewhere. */
export interface Links {
  /** Reports the link that opened the application, if one did, and every later one. */
  onOpen(open: (link: string) => void): () => void;
  /** Shows an address outside the application. */
  visit(address: string): void;
}

/** The page's own address, read before the navigator replaces it by that of the first screen. */
const opened = window.location.href;

export const links: Links = {
  onOpen(open) {
    // An application that had to start twice has it still to do.
    if (opened.includes('redirectTo=')) queueMicrotask(() => open(opened));
    return () => {};
  },
  visit: (address) => void window.open(address, '_blank', 'noopener'),
};
