import { type ReactNode, useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useTranslate } from '@/localization/i18n';
import { useAppSelector } from '@/store/store';
import { IconButton } from './IconButton';
import { Icon } from './icons/Icon';
import { useLargeText } from './largeText';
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
  const large = useLargeText();
  return (
    <View style={[styles.bar, line && styles.line]}>
      <View style={[styles.side, large && styles.narrow]}>
        {onMenu && <IconButton icon="menu" label={t('MENU')} onPress={onMenu} />}
        {onBack && <IconButton icon="back" label={t('BACK')} onPress={onBack} />}
      </View>
      {title ? (
        <View style={styles.middle}>
          <Text
            variant="title"
            role="heading"
            aria-level={1}
            numberOfLines={large ? undefined : 2}
            style={styles.title}
          >
            {title}
          </Text>
          <Offline />
        </View>
      ) : null}
      <View style={[styles.side, Boolean(right) && styles.right, large && styles.narrow]}>
        {right}
      </View>
    </View>
  );
}

/** A weak signal comes and goes; only a connection that stays away is told. */
const SETTLED_MS = 1000;

/** What a screen has told stands on the next one from its start: no title moves once it is read. */
let told = false;

/** Stands as long as it is true, and moves nothing: the bar has room for it. */
function Offline() {
  const t = useTranslate();
  const offline = useAppSelector(
    ({ user, network }) => Boolean(user.token) && !network.isConnected,
  );
  const [settled, setSettled] = useState(() => told);
  useEffect(() => {
    const settle = () => {
      told = offline;
      setSettled(offline);
    };
    const timer = setTimeout(settle, offline ? SETTLED_MS : 0);
    return () => clearTimeout(timer);
  }, [offline]);
  if (!offline || !settled) return null;
  return (
    <View role="status" style={styles.offline}>
      <Icon name="offline" size={14} color={tone.quiet} />
      <Text variant="tiny" numberOfLines={1}>
        {t('NO_INTERNET')}
      </Text>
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
  middle: { flexShrink: 1, alignItems: 'center' },
  title: { textAlign: 'center' },
  offline: { flexDirection: 'row', alignItems: 'center', gap: space.xs },
});
