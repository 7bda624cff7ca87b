import { StyleSheet, useWindowDimensions } from 'react-native';
import { size } from '@/components/theme';
import Pasture from '../../../assets/onboarding/welcome.svg';

const ASPECT_RATIO = 350 / 160;

/**
 * Picture of a pasture above a form. It is hidden if the window is too low for the picture and the
 * form. `formHeight` is the height of the form in points.
 */
export function PastureIllustration({ formHeight }: { formHeight: number }) {
  const { width, height } = useWindowDimensions();
  const ownHeight = Math.min(width, size.column) / ASPECT_RATIO;
  if (height < formHeight + ownHeight) return null;
  return <Pasture width="100%" style={styles.picture} aria-hidden />;
}

const styles = StyleSheet.create({ picture: { aspectRatio: ASPECT_RATIO } });
