import { StyleSheet, View } from 'react-native';
import type { KeyboardNavigation } from './keyboardNavigation';

export const InertWhenHidden: KeyboardNavigation['InertWhenHidden'] = ({ hidden, children }) => (
  <View aria-hidden={hidden} style={styles.whole}>
    {children}
  </View>
);

export const choiceKeyHandlers: KeyboardNavigation['choiceKeyHandlers'] = () => undefined;

export const KeyPressListener: KeyboardNavigation['KeyPressListener'] = ({ children }) => children;

export const rovingTabIndex: KeyboardNavigation['rovingTabIndex'] = () => undefined;

const styles = StyleSheet.create({ whole: { flex: 1 } });
