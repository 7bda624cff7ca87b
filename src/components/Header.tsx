import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { useTranslate } from '@/localization/i18n';
import { IconButton } from './IconButton';
import { Text } from './Text';
import { useLargeText } from './textScale';
import { size, space, tone } from './theme';

interface Props {
  title?: string;
  onBack?: () => void;
  onMenu?: () => void;
  /** Buttons at the right: an `IconButton`, or a `Button` with the look "quiet". */
  right?: ReactNode;
  /** The line under the bar; forms and details have one, lists under a menu don't. */
  bottomLine?: boolean;
}

/** `<Header title={t('WEANING')} onBack={goBack} right={<IconButton … />} />` */
export function Header({
  title,
  onBack,
  onMenu,
  right,
  bottomLine: line = Boolean(onBack),
}: Props) {
  const t = useTranslate();
  const large = useLargeText();
  return (
    <View style={[styles.bar, line && styles.line]}>
      <View style={[styles.side, large && styles.narrow]}>
        {onMenu && <IconButton icon="menu" label={t('MENU')} onPress={onMenu} />}
        {onBack && <IconButton icon="back" label={t('BACK')} onPress={onBack} />}
      </View>
      {title ? (
        <Text
          variant="title"
          role="heading"
          aria-level={1}
          numberOfLines={large ? undefined : 2}
          style={styles.title}
        >
          {title}
        </Text>
      ) : null}
      <View style={[styles.side, Boolean(right) && styles.right, large && styles.narrow]}>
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
    paddingVertical: space.xs,
    paddingHorizontal: space.s,
    borderBottomWidth: 1,
    borderBottomColor: 'transparent',
  },
  line: { borderBottomColor: tone.line },
  // Equal shares keep the title in the middle; a long one may take all but the buttons' room.
  side: {
    flexBasis: 0,
    flexGrow: 1,
    flexShrink: 0,
    minWidth: size.touch,
    flexDirection: 'row',
    alignItems: 'center',
  },
  // A large title needs the room more than the middle.
  narrow: { flexBasis: 'auto', minWidth: 0 },
  /** Room for two buttons. */
  right: { justifyContent: 'flex-end', minWidth: 2 * size.touch },
  title: { flexShrink: 1, textAlign: 'center' },
});
