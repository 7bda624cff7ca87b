import { StyleSheet } from 'react-native';
import { themeColors } from '../theme';
import { type IconName, icons } from './icons';

interface Props {
  name: IconName;
  size?: number;
  color?: string;
}

/**
 * An icon. Screen readers skip it, so the control around it needs a label. `<Icon name="search" />`
 */
export function Icon({ name, size = 24, color = themeColors.text }: Props) {
  const Svg = icons[name];
  return (
    <Svg
      width={size}
      height={size}
      fill={color}
      color={color}
      aria-hidden
      style={styles.fixedSize}
    />
  );
}

// An icon keeps its size beside a long text, which wraps instead.
const styles = StyleSheet.create({ fixedSize: { flexShrink: 0 } });
