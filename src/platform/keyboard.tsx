import { type ComponentType, Fragment, type ReactNode, type Ref } from 'react';
import {
  ScrollView,
  type ScrollViewInstance,
  type ScrollViewProps,
  type TextInputInstance,
  View,
  type ViewProps,
} from 'react-native';

/**
 * Components that keep content visible while a phone's keyboard is open. Browsers resize the page
 * by themselves.
 */
export interface KeyboardModule {
  /** Wraps the whole app once. The other keyboard components work only inside it. */
  KeyboardRoot: ComponentType<{ children: ReactNode }>;
  /** Scrolls until the focused field is above the keyboard. */
  KeyboardScrollView: (props: ScrollViewProps & { ref?: Ref<ScrollViewInstance> }) => ReactNode;
  /** Moves content at the bottom of the screen, such as a sheet, above the keyboard. */
  KeyboardAvoider: (props: ViewProps) => ReactNode;
  /** Footer of a screen that stays directly above the keyboard while it is open. */
  StickyKeyboardFooter: (props: ViewProps) => ReactNode;
  /**
   * Selects the whole `text` of a field that has just got the focus, so that typing replaces it.
   */
  selectAllText: (input: TextInputInstance, text: string) => void;
}

export const KeyboardRoot: KeyboardModule['KeyboardRoot'] = Fragment;
export const KeyboardScrollView: KeyboardModule['KeyboardScrollView'] = ScrollView;
export const KeyboardAvoider: KeyboardModule['KeyboardAvoider'] = (props) => <View {...props} />;
export const StickyKeyboardFooter: KeyboardModule['StickyKeyboardFooter'] = (props) => (
  <View {...props} />
);

export const selectAllText: KeyboardModule['selectAllText'] = (input) => {
  const field = input as unknown as HTMLInputElement;
  field.select();
  // If the user has tapped the field, the browser places the cursor and removes the selection.
  // Selects the text again afterwards.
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
