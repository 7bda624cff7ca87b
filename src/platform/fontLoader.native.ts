import { Rubik_400Regular } from '@expo-google-fonts/rubik/400Regular';
import { Rubik_500Medium } from '@expo-google-fonts/rubik/500Medium';
import { Rubik_700Bold } from '@expo-google-fonts/rubik/700Bold';
import { loadAsync } from 'expo-font';
import type { FontLoader } from './fontLoader';

export const fontLoader: FontLoader = {
  load: ({ regular, medium, bold }) =>
    loadAsync({
      [regular]: Rubik_400Regular,
      [medium]: Rubik_500Medium,
      [bold]: Rubik_700Bold,
    }),
};
