import { Rubik_400Regular } from '@expo-google-fonts/rubik/400Regular';
import { Rubik_500Medium } from '@expo-google-fonts/rubik/500Medium';
import { Rubik_700Bold } from '@expo-google-fonts/rubik/700Bold';
import { useFonts } from 'expo-font';

/** One family in three weights; the keys say Roboto and mean Rubik. */
export const fontFamilies = {
  RobotoRegular: 'Rubik-Regular',
  RobotoMedium: 'Rubik-Medium',
  RobotoBold: 'Rubik-Bold',
} as const;

const files = {
  [fontFamilies.RobotoRegular]: Rubik_400Regular,
  [fontFamilies.RobotoMedium]: Rubik_500Medium,
  [fontFamilies.RobotoBold]: Rubik_700Bold,
};

/** True once text can be drawn. A font that fails to load does not hold the application back. */
export function useTypefaces(): boolean {
  const [loaded, failure] = useFonts(files);
  return loaded || failure !== null;
}
