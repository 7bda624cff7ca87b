import type { Ref } from 'react';
import { Keyboard, StyleSheet, type ViewInstance } from 'react-native';
import { useTranslate } from '@/localization/i18n';
import { IconButton } from '../IconButton';
import { Icon } from '../icons/Icon';
import type { IconName } from '../icons/icons';
import { Text } from '../Text';
import { Touchable } from '../Touchable';
import { cornerRadius, size, spacing, themeColors } from '../theme';
import { FieldFrame, type FieldProps } from './FieldFrame';
import { ReadOnlyField } from './ReadOnlyField';

export interface SheetFieldProps extends FieldProps {
  label: string;
  placeholder?: string;
  ref?: Ref<ViewInstance>;
}

interface Props extends SheetFieldProps {
  /** The selected value as text. If it is undefined, the placeholder is shown. */
  text: string | undefined;
  icon: IconName;
  open: boolean;
  onPress: () => void;
  /** Called when the user presses the cross beside the value. Fields without it have no cross. */
  onClear?: () => void;
}

/** A field that opens a sheet in which its value is selected. */
export function SheetField({
  label,
  describedBy,
  placeholder = '',
  text,
  icon,
  open,
  onPress,
  onClear,
  readOnly = false,
  disabled = false,
  testID,
  ref,
  ...frame
}: Props) {
  const t = useTranslate();
  const press = () => {
    Keyboard.dismiss();
    onPress();
  };
  if (readOnly) return <ReadOnlyField {...frame} label={label} text={text} testID={testID} />;
  return (
    <FieldFrame {...frame} label={label} disabled={disabled} focused={open}>
      <Touchable
        ref={ref}
        aria-label={[label, describedBy?.name, text ?? placeholder].filter(Boolean).join(', ')}
        aria-expanded={open}
        disabled={disabled}
        onPress={press}
        style={styles.press}
        testID={testID}
      >
        <Text
          variant="input"
          color={
            disabled
              ? themeColors.disabledLabel
              : text === undefined
                ? themeColors.placeholder
                : undefined
          }
          style={styles.text}
        >
          {text ?? placeholder}
        </Text>
        <Icon name={icon} size={22} color={disabled ? themeColors.disabled : themeColors.text} />
      </Touchable>
      {onClear && text !== undefined && (
        <IconButton
          icon="close"
          iconSize={18}
          color={themeColors.quiet}
          label={`${t('CLEAR')}, ${label}`}
          onPress={onClear}
        />
      )}
    </FieldFrame>
  );
}

const styles = StyleSheet.create({
  press: {
    flex: 1,
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.s,
    minHeight: size.field - 2,
    borderRadius: cornerRadius.field,
    padding: spacing.l,
  },
  text: { flex: 1 },
});
