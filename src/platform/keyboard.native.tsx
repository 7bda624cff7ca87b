import { type Ref, useImperativeHandle, useRef } from 'react';
import { Keyboard, ScrollView, type ScrollViewInstance, TextInput } from 'react-native';
import {
  KeyboardAvoidingView,
  KeyboardAwareScrollView,
  type KeyboardAwareScrollViewRef,
  KeyboardController,
  KeyboardEvents,
  KeyboardProvider,
  KeyboardStickyView,
  useKeyboardState,
} from 'react-native-keyboard-controller';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useIsPhoneHeldSideways } from './heldSideways';
import type { KeyboardModule } from './keyboard';

export const KeyboardRoot: KeyboardModule['KeyboardRoot'] = KeyboardProvider;

/** Space between the text field in use and the phone's keyboard, or the buttons above it. */
const SPACE_BELOW_FIELD = 16;
/** Height of the next field or button, which is visible, too. */
const NEXT_FIELD_HEIGHT = 114;

export const KeyboardScrollView: KeyboardModule['KeyboardScrollView'] = ({
  ref,
  footerHeight = 0,
  ...props
}) => (
  <KeyboardAwareScrollView
    // On a phone that is held sideways, there is only space for the field in use.
    bottomOffset={
      SPACE_BELOW_FIELD + (useIsPhoneHeldSideways() ? 0 : Math.max(NEXT_FIELD_HEIGHT, footerHeight))
    }
    // Otherwise, the content would jump back to where it was when the keyboard opened.
    disableScrollOnKeyboardHide
    {...props}
    ref={ref as Ref<KeyboardAwareScrollViewRef>}
  />
);

export const KeyboardAvoider: KeyboardModule['KeyboardAvoider'] = ({
  heightBehindKeyboard,
  style,
  children,
}) => (
  <KeyboardAvoidingView
    behavior="padding"
    keyboardVerticalOffset={-heightBehindKeyboard}
    style={style}
  >
    {children}
  </KeyboardAvoidingView>
);

export const KeyboardAvoiderScrollView: KeyboardModule['KeyboardAvoiderScrollView'] = ({
  ref,
  onScroll,
  onLayout,
  ...props
}) => {
  const list = useRef<ScrollViewInstance>(null);
  const scrolled = useRef(0);
  const height = useRef(0);
  useImperativeHandle(ref, () => list.current as ScrollViewInstance, []);
  // Without this function, only Android would scroll to the field.
  const showFieldInUse = () => {
    const content = list.current?.getInnerViewRef();
    if (!content) return;
    TextInput.State.currentlyFocusedInput()?.measureLayout(content, (_x, top, _width, length) => {
      const bottom = top + length + SPACE_BELOW_FIELD;
      const y = Math.min(top, bottom - height.current);
      if (y > scrolled.current) list.current?.scrollTo({ y, animated: false });
    });
  };
  return (
    <ScrollView
      scrollEventThrottle={16}
      {...props}
      ref={list}
      onScroll={(event) => {
        scrolled.current = event.nativeEvent.contentOffset.y;
        onScroll?.(event);
      }}
      onLayout={(event) => {
        height.current = event.nativeEvent.layout.height;
        onLayout?.(event);
        showFieldInUse();
      }}
      onFocus={showFieldInUse}
    />
  );
};

export const StickyKeyboardFooter: KeyboardModule['StickyKeyboardFooter'] = (props) => {
  // The phone's keyboard covers the system's navigation bar, so no space for that bar is needed
  // while the keyboard is open.
  const { bottom } = useSafeAreaInsets();
  return (
    <KeyboardStickyView
      enabled={!useIsPhoneHeldSideways()}
      offset={{ opened: bottom }}
      {...props}
    />
  );
};

export const selectAllText: KeyboardModule['selectAllText'] = (input, text) =>
  input.setSelection(0, text.length);

export const useIsKeyboardOpen: KeyboardModule['useIsKeyboardOpen'] = () =>
  useKeyboardState(({ isVisible }) => isVisible);

export const closeKeyboardOnDrag: KeyboardModule['closeKeyboardOnDrag'] = {
  keyboardDismissMode: 'on-drag',
};

export const closeKeyboard: KeyboardModule['closeKeyboard'] = async () => {
  const isOpen = KeyboardController.isVisible();
  Keyboard.dismiss();
  if (!isOpen) return;
  await new Promise<void>((resolve) => {
    const subscription = KeyboardEvents.addListener('keyboardDidHide', () => {
      subscription.remove();
      resolve();
    });
  });
};

// While a password is visible, an iPhone's normal keyboard would replace ' by ’ and -- by —.
export const passwordKeyboard: KeyboardModule['passwordKeyboard'] = 'ascii-capable';
