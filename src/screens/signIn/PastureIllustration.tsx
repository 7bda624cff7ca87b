import { StyleSheet, useWindowDimensions } from 'react-native';
import { size } from '@/components/theme';
import Pasture from '../../../assets/onboarding/welcome.svg';

const SHAPE = 350 / 160;

/** Greets where the window has room for it beside the form, which is `formHeight` high. */
export function PastureIllustration({ formHeight }: { formHeight: number }) {
  const { width, height } = useWindowDimensions();
  const ownHeight = Math.min(width, size.column) / SHAPE;
  if (height < formHeight + ownHeight) return null;
  return <Pasture width="100%" style={styles.picture} aria-hidden />;
}

const styles = StyleSheet.create({ picture: { aspectRatio: SHAPE } });
