import { type ComponentType, Fragment, type ReactNode, type Ref } from 'react';
import {
  Keyboard,
  type KeyboardTypeOptions,
  ScrollView,
  type ScrollViewInstance,
  type ScrollViewProps,
  type TextInputInstance,
  View,
  type ViewProps,
} from 'react-native';

/**
 * Components that keep content visible while a phone's keyboard covers a part of the screen. In
 * browsers they do nothing, because browsers resize the page by themselves.
 */
export interface KeyboardModule {
  /**
   * Must contain the whole app, because the other components for the phone's keyboard work only
   * inside it.
   */
  KeyboardRoot: ComponentType<{ children: ReactNode }>;
  /**
   * A scrollable area that keeps the text field in use above the phone's keyboard, and above a
   * `StickyKeyboardFooter` with the height `footerHeight`.
   */
  KeyboardScrollView: (
    props: ScrollViewProps & { ref?: Ref<ScrollViewInstance>; footerHeight?: number },
  ) => ReactNode;
  /**
   * Moves content at the bottom of the screen, such as a sheet, above the phone's keyboard. The
   * lowest part of the content, with the height `heightBehindKeyboard`, stays behind the keyboard.
   */
  KeyboardAvoider: (props: ViewProps & { heightBehindKeyboard: number }) => ReactNode;
  /**
   * A scrollable area inside a `KeyboardAvoider`. It keeps the text field in use visible when the
   * phone's keyboard leaves less height for the area. For a list with text fields, pass it as
   * `renderScrollComponent`.
   */
  KeyboardAvoiderScrollView: (
    props: ScrollViewProps & { ref?: Ref<ScrollViewInstance> },
  ) => ReactNode;
  /**
   * Footer of a screen that stays directly above the phone's keyboard while the keyboard is open. On
   * a phone that is held sideways, the footer stays behind the keyboard, because it would cover the
   * text field.
   */
  StickyKeyboardFooter: (props: ViewProps) => ReactNode;
  /**
   * When the user moves to a text field, selects the whole text in it, so that typing replaces the
   * text.
   */
  selectAllText: (input: TextInputInstance, text: string) => void;
  /** Returns whether the phone's keyboard is open. */
  useIsKeyboardOpen: () => boolean;
  /** Properties with which a list closes the phone's keyboard when the user drags the list. */
  closeKeyboardOnDrag: Pick<ScrollViewProps, 'keyboardDismissMode' | 'onTouchMove'>;
  /** Closes the phone's keyboard. Resolves when the keyboard has disappeared. */
  closeKeyboard: () => Promise<void>;
  /** The keyboard for passwords. */
  passwordKeyboard: KeyboardTypeOptions | undefined;
}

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

export const selectAllText: KeyboardModule['selectAllText'] = (input) => {
  const field = input as unknown as HTMLInputElement;
  field.select();
  // After a tap on a text field, the browser places the cursor and removes the selection. Selects
  // the text again afterwards.
  const listeners = new AbortController();
  const { signal } = listeners;
  const selectAgain = (event: Event) => {
    event.preventDefault();
    field.select();
    listeners.abort();
  };
  field.addEventListener('mouseup', selectAgain, { signal });
  for (const other of ['keydown', 'blur'])
    field.addEventListener(other, () => listeners.abort(), { signal });
};

export const useIsKeyboardOpen: KeyboardModule['useIsKeyboardOpen'] = () => false;

// With `keyboardDismissMode`, a search field would lose the focus while the user types, because the
// list then scrolls to its first result. Touches that move the cursor inside the search field reach the
// list, too, if the list contains the field.
export const closeKeyboardOnDrag: KeyboardModule['closeKeyboardOnDrag'] = {
  onTouchMove: ({ target }) => {
    if ((target as unknown) !== document.activeElement) Keyboard.dismiss();
  },
};

export const closeKeyboard: KeyboardModule['closeKeyboard'] = async () => undefined;

export const passwordKeyboard: KeyboardModule['passwordKeyboard'] = undefined;
