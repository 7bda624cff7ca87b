import { createContext } from 'react';

/**
 * The app's banners, such as the one for a lost connection. The focused screen shows them above its
 * footer.
 */
export const BannerContext = createContext<React.ReactNode>(null);
