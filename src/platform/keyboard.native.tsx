import type { Ref } from 'react';
import {
  KeyboardAvoidingView,
  KeyboardAwareScrollView,
  type KeyboardAwareScrollViewRef,
  KeyboardProvider,
  KeyboardStickyView,
} from 'react-native-keyboard-controller';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import type { KeyboardParts } from './keyboard';

export const KeyboardRoot: KeyboardParts['KeyboardRoot'] = KeyboardProvider;

/** Above the keyboard stands the field that is typed into and what follows it: the next one, or the button. */
const IN_SIGHT = 130;

export const KeyboardScroll: KeyboardParts['KeyboardScroll'] = ({ ref, ...props }) => (
  <KeyboardAwareScrollView
    bottomOffset={IN_SIGHT}
    {...props}
    ref={ref as Ref<KeyboardAwareScrollViewRef>}
  />
);

export const KeyboardLift: KeyboardParts['KeyboardLift'] = ({ style, children }) => (
  <KeyboardAvoidingView behavior="padding" style={style}>
    {children}
  </KeyboardAvoidingView>
);

export const KeyboardFoot: KeyboardParts['KeyboardFoot'] = (props) => {
  // The room for the system's bar below it lies under the keyboard.
  const { bottom } = useSafeAreaInsets();
  return <KeyboardStickyView offset={{ opened: bottom }} {...props} />;
};

export const selectText: KeyboardParts['selectText'] = (input, text) =>
  input.setSelection(0, text.length);
