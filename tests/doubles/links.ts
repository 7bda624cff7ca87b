import type { Links } from '../../src/platform/links';

/** The pages that the application has sent people to. */
export const openedLinks: string[] = [];

export const links: Links = {
  onOpen: () => () => {},
  openExternally: (address) => void openedLinks.push(address),
};
