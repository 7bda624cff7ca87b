import { StyleSheet } from 'react-native';
import { CountBadge } from './CountBadge';
import { Icon } from './icons/Icon';
import type { IconName } from './icons/icons';
import { Touchable, type TouchableProps } from './Touchable';
import { cornerRadius, size, themeColors } from './theme';

interface Props extends Omit<TouchableProps, 'children'> {
  icon: IconName;
  /** The name of the button for screen readers. */
  label: string;
  iconSize?: number;
  color?: string;
  /** A count on the corner of the icon. The number 0 is hidden. */
  badge?: number;
}

/**
 * A button that shows only an icon.
 * `<IconButton icon="filter" label={t('FILTERS')} badge={filters} onPress={openFilter} />`
 */
export function IconButton({
  icon,
  label,
  iconSize = 24,
  color,
  badge = 0,
  style,
  disabled,
  ...props
}: Props) {
  return (
    <Touchable
      aria-label={badge > 0 ? `${label}, ${badge}` : label}
      disabled={disabled}
      style={[styles.button, style]}
      {...props}
    >
      <Icon
        name={icon}
        size={iconSize}
        color={disabled ? themeColors.disabled : (color ?? themeColors.title)}
      />
      <CountBadge count={badge} style={styles.badge} />
    </Touchable>
  );
}

const styles = StyleSheet.create({
  button: {
    minWidth: size.touch,
    minHeight: size.touch,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: cornerRadius.full,
  },
  badge: { top: 2, right: 0 },
});
