import type { Links } from '../../src/platform/incomingAndOutgoingLinks';

/** URLs that the app has opened in the simulated browser. */
export const openedLinks: string[] = [];

export const links: Links = {
  onOpen: () => () => {},
  openExternally: (address) => void openedLinks.push(address),
};
