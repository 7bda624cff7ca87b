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
export interface KeyboardParts {
  /** Stands once around the application. */
  KeyboardRoot: ComponentType<{ children: ReactNode }>;
  /** Scrolls the field that is typed into out from under the keyboard. */
  KeyboardScroll: (props: ScrollViewProps & { ref?: Ref<ScrollViewInstance> }) => ReactNode;
  /** Lifts what stands at the bottom, such as a sheet, above the keyboard. */
  KeyboardLift: (props: ViewProps) => ReactNode;
  /** Stands at the foot of a screen and rides on top of the keyboard, whichever field is typed into. */
  KeyboardFoot: (props: ViewProps) => ReactNode;
  /** Selects the whole `text` of a field that somebody has just entered: what they type replaces it. */
  selectText: (input: TextInputInstance, text: string) => void;
}

export const KeyboardRoot: KeyboardParts['KeyboardRoot'] = Fragment;
export const KeyboardScroll: KeyboardParts['KeyboardScroll'] = ScrollView;
export const KeyboardLift: KeyboardParts['KeyboardLift'] = (props) => <View {...props} />;
export const KeyboardFoot: KeyboardParts['KeyboardFoot'] = (props) => <View {...props} />;

export const selectText: KeyboardParts['selectText'] = (input) => {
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
