import type { ReactNode } from 'react';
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
  /** Buttons on the right side: an `IconButton`, or a `Button` with the look "quiet". */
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
  return (
    <View style={[styles.bar, bottomLine && styles.line]}>
      <View style={[styles.side, largeText && styles.narrow]}>
        {onMenu && <IconButton icon="menu" label={t('MENU')} onPress={onMenu} />}
        {onBack && <IconButton icon="back" label={t('BACK')} onPress={onBack} />}
      </View>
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
      <View style={[styles.side, Boolean(right) && styles.right, largeText && styles.narrow]}>
        {right}
      </View>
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
  // The title is centred, because the parts to its left and right are equally wide. A long title
  // can use all space that the buttons don't need.
  side: {
    flexBasis: 0,
    flexGrow: 1,
    flexShrink: 0,
    minWidth: size.touch,
    flexDirection: 'row',
    alignItems: 'center',
  },
  // A large title isn't centred, because it also needs the free space at the sides of the header.
  narrow: { flexBasis: 'auto', minWidth: 0 },
  /** The right side of the header has space for two buttons. */
  right: { justifyContent: 'flex-end', minWidth: 2 * size.touch },
  title: { flexShrink: 1, textAlign: 'center' },
});
