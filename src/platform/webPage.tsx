import { createElement } from 'react';

export interface WebPageProps {
  title: string;
  address: string;
}

/**
 * Shows a page of another website. The page can't use stored cookies, and its own cookies are not
 * kept.
 */
export const WebPage = ({ title, address }: WebPageProps) =>
  createElement('iframe', {
    title,
    src: address,
    credentialless: 'true',
    style: { flex: 1, border: 0 },
  });
