import { hide, preventAutoHideAsync, setOptions } from 'expo-splash-screen';
import type { SplashScreen } from './splashScreen';

export const splashScreen: SplashScreen = {
  keepVisible() {
    setOptions({ fade: true });
    void preventAutoHideAsync();
  },
  hide,
};
