import { createContext } from 'react';

/** What the application itself says; the screen in sight gives it a place where it covers nothing. */
export const BannerContext = createContext<React.ReactNode>(null);
