import { StyleSheet, View } from 'react-native';
import type { Keys } from './keyboardNavigation';

export const InSight: Keys['InSight'] = ({ hidden, children }) => (
  <View aria-hidden={hidden} style={styles.whole}>
    {children}
  </View>
);

export const choiceKeys: Keys['choiceKeys'] = () => undefined;

export const KeyArea: Keys['KeyArea'] = ({ children }) => children;

export const tabIndexOf: Keys['tabIndexOf'] = () => undefined;

const styles = StyleSheet.create({ whole: { flex: 1 } });
