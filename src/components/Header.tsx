import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { useTranslate } from '@/localization/i18n';
import { IconButton } from './IconButton';
import { Text } from './Text';
import { size, space, tone } from './theme';

interface Props {
  title?: string;
  onBack?: () => void;
  onMenu?: () => void;
  /** Buttons at the right: an `IconButton`, or a `Button` with the look "quiet". */
  right?: ReactNode;
  /** The line under the bar; forms and details have one, lists under a menu don't. */
  line?: boolean;
}

/** `<Header title={t('WEANING')} onBack={goBack} right={<IconButton … />} />` */
export function Header({ title, onBack, onMenu, right, line = Boolean(onBack) }: Props) {
  const t = useTranslate();
  return (
    <View style={[styles.bar, line && styles.line]}>
      <View style={styles.row}>
        <View style={styles.side}>
          {onMenu && <IconButton icon="menu" label={t('MENU')} onPress={onMenu} />}
          {onBack && <IconButton icon="back" label={t('BACK')} onPress={onBack} />}
        </View>
        {title ? (
          <Text
            variant="title"
            role="heading"
            aria-level={1}
            numberOfLines={1}
            style={styles.title}
          >
            {title}
          </Text>
        ) : null}
        <View style={[styles.side, styles.right]}>{right}</View>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  bar: { backgroundColor: tone.page, borderBottomWidth: 1, borderBottomColor: 'transparent' },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    minHeight: size.header,
    paddingHorizontal: space.s,
  },
  line: { borderBottomColor: tone.line },
  // Equal shares, wide enough for a short word, keep the title in the middle.
  side: {
    flexBasis: 0,
    flexGrow: 1,
    flexShrink: 0,
    minWidth: '23%',
    flexDirection: 'row',
    alignItems: 'center',
  },
  right: { justifyContent: 'flex-end' },
  title: { flexShrink: 1, textAlign: 'center' },
});
