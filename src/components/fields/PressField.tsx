import type { Ref } from 'react';
import { Keyboard, StyleSheet, type ViewInstance } from 'react-native';
import { Icon } from '../icons/Icon';
import type { IconName } from '../icons/icons';
import { Tap } from '../Tap';
import { Text } from '../Text';
import { radius, size, space, tone } from '../theme';
import { FieldFrame, type FieldProps } from './FieldFrame';
import { ReadField } from './ReadField';

export interface PressFieldProps extends FieldProps {
  label: string;
  placeholder?: string;
  ref?: Ref<ViewInstance>;
}

interface Props extends PressFieldProps {
  /** What the box shows; undefined shows the placeholder. */
  text: string | undefined;
  icon: IconName;
  open: boolean;
  onPress: () => void;
}

/** A field whose value is chosen in a sheet that opens from it. */
export function PressField({
  label,
  whose,
  placeholder = '',
  text,
  icon,
  open,
  onPress,
  readOnly = false,
  disabled = false,
  testID,
  ref,
  ...frame
}: Props) {
  const press = () => {
    Keyboard.dismiss();
    onPress();
  };
  if (readOnly) return <ReadField {...frame} label={label} text={text} testID={testID} />;
  return (
    <FieldFrame {...frame} label={label} disabled={disabled} focused={open}>
      <Tap
        ref={ref}
        aria-label={[label, whose?.name, text ?? placeholder].filter(Boolean).join(', ')}
        aria-expanded={open}
        disabled={disabled}
        onPress={press}
        style={styles.press}
        testID={testID}
      >
        <Text
          variant="input"
          color={disabled ? tone.disabledLabel : text === undefined ? tone.placeholder : undefined}
          style={styles.text}
        >
          {text ?? placeholder}
        </Text>
        <Icon name={icon} size={22} color={disabled ? tone.disabled : tone.text} />
      </Tap>
    </FieldFrame>
  );
}

const styles = StyleSheet.create({
  press: {
    flex: 1,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.s,
    minHeight: size.field - 2,
    borderRadius: radius.field,
    padding: space.l,
  },
  text: { flex: 1 },
});
