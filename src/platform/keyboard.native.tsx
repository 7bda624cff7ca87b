import type { Ref } from 'react';
import { Keyboard } from 'react-native';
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

/**
 * Space between the text field in use and the phone's keyboard, so that the next field or button is
 * visible, too.
 */
const SPACE_BELOW_FIELD = 130;
/** Minimum space between the text field in use and the footer above the phone's keyboard. */
const SPACE_ABOVE_FOOTER = 24;
/**
 * Space between the text field in use and the phone's keyboard on a phone that is held sideways. More
 * space would move the field off the screen.
 */
const SPACE_BELOW_FIELD_SIDEWAYS = 16;

export const KeyboardScrollView: KeyboardModule['KeyboardScrollView'] = ({
  ref,
  footerHeight = 0,
  ...props
}) => (
  <KeyboardAwareScrollView
    bottomOffset={
      useIsPhoneHeldSideways()
        ? SPACE_BELOW_FIELD_SIDEWAYS
        : Math.max(SPACE_BELOW_FIELD, footerHeight + SPACE_ABOVE_FOOTER)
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
