import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { Text } from './Text';
import { Touchable } from './Touchable';
import { useLargeText } from './textScale';
import { size, space, tone } from './theme';
import { normalizeCapitals } from './titleCase';

interface Props {
  tabs: readonly { key: string; name: string }[];
  index: number;
  onPress: (index: number) => void;
  style?: StyleProp<ViewStyle>;
}

/** Views of one thing, side by side. `<Tabs tabs={[{ key: 'income', name: t('INCOME') }, …]} index={index} onPress={setIndex} />` */
export function Tabs({ tabs, index, onPress, style }: Props) {
  const large = useLargeText();
  const own = large || tabs.length > 2;
  return (
    <View role="tablist" style={[styles.bar, large && styles.lines, style]}>
      {tabs.map(({ key, name }, at) => {
        const focused = at === index;
        return (
          <Touchable
            key={key}
            role="tab"
            aria-selected={focused}
            onPress={() => onPress(at)}
            style={[
              styles.tab,
              own && styles.own,
              own && !name.includes(' ') && styles.word,
              focused && styles.focused,
            ]}
          >
            <Text
              variant={focused ? 'item' : 'input'}
              color={focused ? tone.link : tone.quiet}
              numberOfLines={large ? undefined : 2}
              style={styles.name}
            >
              {normalizeCapitals(name)}
            </Text>
          </Touchable>
        );
      })}
    </View>
  );
}

const styles = StyleSheet.create({
  bar: { flexDirection: 'row', borderBottomWidth: 1, borderBottomColor: tone.line },
  tab: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    minHeight: size.touch + 4,
    paddingHorizontal: space.s,
    borderBottomWidth: 2,
    borderBottomColor: 'transparent',
  },
  name: { textAlign: 'center' },
  focused: { borderBottomColor: tone.action },
  // Large words take another line where there is no room.
  lines: { flexWrap: 'wrap' },
  // Among several, each has the width that its words need.
  own: { flexBasis: 'auto' },
  // Where room is short, those that can take two lines give theirs.
  word: { flexShrink: 0 },
});
