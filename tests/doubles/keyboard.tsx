import { Fragment } from 'react';
import { ScrollView, View } from 'react-native';
import type { KeyboardModule } from '../../src/platform/keyboard';

export const KeyboardRoot: KeyboardModule['KeyboardRoot'] = Fragment;
export const KeyboardScrollView: KeyboardModule['KeyboardScrollView'] = ({
  footerHeight: _,
  ...props
}) => <ScrollView {...props} />;
export const KeyboardAvoider: KeyboardModule['KeyboardAvoider'] = ({
  heightBehindKeyboard: _,
  ...props
}) => <View {...props} />;
export const KeyboardAvoiderScrollView: KeyboardModule['KeyboardAvoiderScrollView'] = ScrollView;
export const StickyKeyboardFooter: KeyboardModule['StickyKeyboardFooter'] = (props) => (
  <View {...props} />
);
export const closeKeyboard: KeyboardModule['closeKeyboard'] = async () => undefined;
export const selectAllText: KeyboardModule['selectAllText'] = () => undefined;
export const useIsKeyboardOpen: KeyboardModule['useIsKeyboardOpen'] = () => false;
