import type { TextStyle } from 'react-native';
import { typography } from '../theme';

/**
 * Style of a text input inside a frame. The input has no outline, because the frame shows the
 * focus.
 */
export const borderlessInputStyle: TextStyle = {
  ...typography.input,
  // Text inputs have no fixed line height, because phones would cut off parts of the letters.
  lineHeight: undefined,
  flex: 1,
  minWidth: 0,
  alignSelf: 'stretch',
  outlineStyle: 'solid',
  outlineWidth: 0,
};
