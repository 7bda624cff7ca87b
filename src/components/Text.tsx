import { Text as PlainText, type TextProps } from 'react-native';
import { browserTextScale } from '@/platform/browserTextScale';
import { type Typography, typography } from './theme';

interface Props extends TextProps {
  variant?: Typography;
  color?: string;
  /**
   * Shows the text at its normal size, even if the user has set large text. For short texts in a
   * space that can't grow.
   */
  fixed?: boolean;
}

const unscaledSize = ({ fontSize = 0, lineHeight = 0 }) => ({
  fontSize: fontSize / browserTextScale,
  lineHeight: lineHeight / browserTextScale,
});

/** Text in one of the app's text styles. `<Text variant="title">Cattle</Text>` */
export function Text({ variant = 'body', color, fixed = false, style, ...props }: Props) {
  const type = typography[variant];
  return (
    <PlainText
      maxFontSizeMultiplier={fixed ? 1 : undefined}
      {...props}
      style={[type, fixed && unscaledSize(type), color ? { color } : null, style]}
    />
  );
}
