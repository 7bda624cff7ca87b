import { Children, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { useTranslate } from '@/localization/i18n';
import { IconButton } from './IconButton';
import { Text } from './Text';
import { size, spacing, themeColors } from './theme';
import { useHasLargeText } from './userTextSize';

interface Props {
  title?: string;
  onBack?: () => void;
  onMenu?: () => void;
  /** The button on the right side, or an array of `IconButton`s. */
  right?: ReactNode;
  /** A thin line below the header. By default, only headers with a back button have one. */
  bottomLine?: boolean;
}

/**
 * The header of a screen, with its title and buttons.
 * `<Header title={t('WEANING')} onBack={goBack} right={<IconButton … />} />`
 */
export function Header({ title, onBack, onMenu, right, bottomLine = Boolean(onBack) }: Props) {
  const t = useTranslate();
  const largeText = useHasLargeText();
  const moreButtonsOnRight =
    Children.toArray(right).length - [onMenu, onBack].filter(Boolean).length;
  // Space on the side with fewer buttons keeps the title in the middle. A long title can use it.
  const maxWidth = Math.abs(moreButtonsOnRight) * size.touch;
  const balance = <View style={[styles.balance, { maxWidth }]} />;
  return (
    <View style={[styles.bar, bottomLine && styles.line]}>
      <View style={styles.side}>
        {onMenu && <IconButton icon="menu" label={t('MENU')} onPress={onMenu} />}
        {onBack && <IconButton icon="back" label={t('BACK')} onPress={onBack} />}
      </View>
      {moreButtonsOnRight > 0 && balance}
      {title ? (
        <Text
          variant="title"
          role="heading"
          aria-level={1}
          numberOfLines={largeText ? undefined : 2}
          style={styles.title}
        >
          {title}
        </Text>
      ) : null}
      {moreButtonsOnRight < 0 && balance}
      <View style={[styles.side, styles.right]}>{right}</View>
    </View>
  );
}

const styles = StyleSheet.create({
  bar: {
    flexDirection: 'row',
    alignItems: 'center',
    minHeight: size.header,
    paddingVertical: spacing.xs,
    paddingHorizontal: spacing.s,
    borderBottomWidth: 1,
    borderBottomColor: 'transparent',
  },
  line: { borderBottomColor: themeColors.line },
  side: { flexGrow: 1, flexShrink: 0, flexDirection: 'row', alignItems: 'center' },
  right: { justifyContent: 'flex-end' },
  // Grows to its maximum width before the sides share the remaining space.
  balance: { flexGrow: 1000 },
  title: { flexShrink: 1, paddingHorizontal: spacing.xs, textAlign: 'center' },
});
