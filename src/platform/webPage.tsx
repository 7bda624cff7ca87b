import { createElement } from 'react';

export interface WebPageProps {
  title: string;
  address: string;
}

/** A page from elsewhere, which finds no cookies here and leaves none. */
export const WebPage = ({ title, address }: WebPageProps) =>
  createElement('iframe', {
    title,
    src: address,
    credentialless: 'true',
    style: { flex: 1, border: 0 },
  });
