import { createElement } from 'react';

export interface WebPageProps {
  title: string;
  address: string;
}

/**
 * Shows a page of another website inside the app. The page can't read cookies from earlier visits,
 * and the app does not keep its cookies.
 */
export const WebPage = ({ title, address }: WebPageProps) =>
  createElement('iframe', {
    title,
    src: address,
    credentialless: 'true',
    style: { flex: 1, border: 0 },
  });
