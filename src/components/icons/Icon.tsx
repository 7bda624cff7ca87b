import { StyleSheet } from 'react-native';
import { tone } from '../theme';
import { type IconName, icons } from './icons';

interface Props {
  name: IconName;
  size?: number;
  color?: string;
}

/** Decoration: what a control does is said by its label. `<Icon name="search" />` */
export function Icon({ name, size = 24, color = tone.text }: Props) {
  const Drawing = icons[name];
  return (
    <Drawing
      width={size}
      height={size}
      fill={color}
      color={color}
      aria-hidden
      style={styles.whole}
    />
  );
}

// A long text beside it wraps instead.
const styles = StyleSheet.create({ whole: { flexShrink: 0 } });
