import { StyleSheet, View } from 'react-native';
import type { KeyboardNavigation } from './keyboardNavigation';

/**
 * Without `collapsable={false}`, React Native would remove all views of the layer from the window and
 * add them again whenever `hidden` changes. A map would turn black for a moment.
 */
export const InertWhenHidden: KeyboardNavigation['InertWhenHidden'] = ({ hidden, children }) => (
  <View aria-hidden={hidden} collapsable={false} style={styles.whole}>
    {children}
  </View>
);

export const choiceKeyHandlers: KeyboardNavigation['choiceKeyHandlers'] = () => undefined;

export const KeyPressListener: KeyboardNavigation['KeyPressListener'] = ({ children }) => children;

export const rovingTabIndex: KeyboardNavigation['rovingTabIndex'] = () => undefined;

const styles = StyleSheet.create({ whole: { flex: 1 } });
