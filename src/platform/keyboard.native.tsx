import type { Ref } from 'react';
import {
  KeyboardAvoidingView,
  KeyboardAwareScrollView,
  type KeyboardAwareScrollViewRef,
  KeyboardProvider,
  KeyboardStickyView,
} from 'react-native-keyboard-controller';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import type { KeyboardModule } from './keyboard';

export const KeyboardRoot: KeyboardModule['KeyboardRoot'] = KeyboardProvider;

/** Above the keyboard stands the field that is typed into and what follows it: the next one, or the button. */
const IN_SIGHT = 130;

export const KeyboardScrollView: KeyboardModule['KeyboardScrollView'] = ({ ref, ...props }) => (
  <KeyboardAwareScrollView
    bottomOffset={IN_SIGHT}
    {...props}
    ref={ref as Ref<KeyboardAwareScrollViewRef>}
  />
);

export const KeyboardAvoider: KeyboardModule['KeyboardAvoider'] = ({ style, children }) => (
  <KeyboardAvoidingView behavior="padding" style={style}>
    {children}
  </KeyboardAvoidingView>
);

export const StickyKeyboardFooter: KeyboardModule['StickyKeyboardFooter'] = (props) => {
  // The room for the system's bar below it lies under the keyboard.
  const { bottom } = useSafeAreaInsets();
  return <KeyboardStickyView offset={{ opened: bottom }} {...props} />;
};

export const selectAllText: KeyboardModule['selectAllText'] = (input, text) =>
  input.setSelection(0, text.length);
