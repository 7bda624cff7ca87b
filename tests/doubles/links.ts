import type { Links } from '../../src/platform/links';

const listeners = new Set<(link: string) => void>();

/** The pages that the application has sent people to. */
export const visited: string[] = [];

/** Somebody follows a link of a mail. */
export const followLink = (link: string) => {
  for (const open of listeners) open(link);
};

export const links: Links = {
  onOpen(open) {
    listeners.add(open);
    return () => void listeners.delete(open);
  },
  visit: (address) => void visited.push(address),
};
