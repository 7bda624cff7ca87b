import { StyleSheet, View } from 'react-native';
import { Text } from '../Text';
import { radius, size, tone } from '../theme';

/** A record without a picture: the first letters of its name. `<Initials name="Home Paddock" />` */
export const Initials = ({ name }: { name: string | null | undefined }) => (
  <View aria-hidden style={styles.circle}>
    <Text variant="item" fixed color={tone.link}>
      {(name ?? '')
        .split(/\s+/)
        .slice(0, 2)
        // Whole letters, also where one takes two places.
        .map((word) => [...word][0] ?? '')
        .join('')
        .toUpperCase()}
    </Text>
  </View>
);

const styles = StyleSheet.create({
  circle: {
    width: size.touch,
    height: size.touch,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.full,
    backgroundColor: tone.ground,
  },
});
