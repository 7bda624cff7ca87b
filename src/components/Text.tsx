import { Text as PlainText, type TextProps } from 'react-native';
import { textScale } from '@/platform/textScale';
import { type Typography, typography } from './theme';

interface Props extends TextProps {
  variant?: Typography;
  color?: string;
  /** Keeps its size, however large other text is: for a few signs in a place that can't grow. */
  fixed?: boolean;
}

const usual = ({ fontSize = 0, lineHeight = 0 }) => ({
  fontSize: fontSize / textScale,
  lineHeight: lineHeight / textScale,
});

/** `<Text variant="title">Cattle</Text>` */
export function Text({ variant = 'body', color, fixed = false, style, ...props }: Props) {
  const type = typography[variant];
  return (
    <PlainText
      maxFontSizeMultiplier={fixed ? 1 : undefined}
      {...props}
      style={[type, fixed && usual(type), color ? { color } : null, style]}
    />
  );
}
