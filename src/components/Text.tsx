import { Text as PlainText, type TextProps } from 'react-native';
import { type Typography, typography } from './theme';

interface Props extends TextProps {
  variant?: Typography;
  color?: string;
}

/** `<Text variant="title">Cattle</Text>` */
export function Text({ variant = 'body', color, style, ...props }: Props) {
  return <PlainText {...props} style={[typography[variant], color ? { color } : null, style]} />;
}
