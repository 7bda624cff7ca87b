import { hide, preventAutoHideAsync, setOptions } from 'expo-splash-screen';
import type { Splash } from './splash';

export const splash: Splash = {
  hold() {
    setOptions({ fade: true });
    void preventAutoHideAsync();
  },
  hide,
};
