import type { TextStyle } from 'react-native';
import { typography } from '../theme';

/** A text input inside a box that shows the focus itself. */
export const bareInput: TextStyle = {
  ...typography.input,
  // Phones cut letters off at a fixed line height.
  lineHeight: undefined,
  flex: 1,
  minWidth: 0,
  alignSelf: 'stretch',
  outlineStyle: 'solid',
  outlineWidth: 0,
};
