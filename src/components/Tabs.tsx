import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { capitals } from './capitals';
import { Tap } from './Tap';
import { Text } from './Text';
import { size, space, tone } from './theme';

interface Props {
  tabs: readonly { key: string; name: string }[];
  index: number;
  onPress: (index: number) => void;
  style?: StyleProp<ViewStyle>;
}

/** Views of one thing, side by side. `<Tabs tabs={[{ key: 'income', name: t('INCOME') }, …]} index={index} onPress={setIndex} />` */
export function Tabs({ tabs, index, onPress, style }: Props) {
  return (
    <View role="tablist" style={[styles.bar, style]}>
      {tabs.map(({ key, name }, at) => {
        const focused = at === index;
        return (
          <Tap
            key={key}
            role="tab"
            aria-selected={focused}
            onPress={() => onPress(at)}
            style={[styles.tab, focused && styles.focused]}
          >
            <Text
              variant={focused ? 'item' : 'input'}
              color={focused ? tone.link : tone.quiet}
              numberOfLines={2}
              style={styles.name}
            >
              {capitals(name)}
            </Text>
          </Tap>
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
});
