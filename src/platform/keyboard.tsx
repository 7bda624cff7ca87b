import { type ComponentType, Fragment, type ReactNode, type Ref } from 'react';
import {
  ScrollView,
  type ScrollViewInstance,
  type ScrollViewProps,
  type TextInputInstance,
  View,
  type ViewProps,
} from 'react-native';

/** What a screen does about the keyboard that slides over it. A browser makes room by itself. */
export interface KeyboardModule {
  /** Stands once around the application. */
  KeyboardRoot: ComponentType<{ children: ReactNode }>;
  /** Scrolls the field that is typed into out from under the keyboard. */
  KeyboardScrollView: (props: ScrollViewProps & { ref?: Ref<ScrollViewInstance> }) => ReactNode;
  /** Lifts what stands at the bottom, such as a sheet, above the keyboard. */
  KeyboardAvoider: (props: ViewProps) => ReactNode;
  /** Stands at the foot of a screen and rides on top of the keyboard, whichever field is typed into. */
  StickyKeyboardFooter: (props: ViewProps) => ReactNode;
  /** Selects the whole `text` of a field that somebody has just entered: what they type replaces it. */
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
  // A tap that leads here places the cursor afterwards.
  const over = new AbortController();
  const { signal } = over;
  const selectAgain = (event: Event) => {
    event.preventDefault();
    field.select();
    over.abort();
  };
  field.addEventListener('mouseup', selectAgain, { signal });
  for (const other of ['keydown', 'blur'])
    field.addEventListener(other, () => over.abort(), { signal });
};
