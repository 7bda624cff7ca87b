import { type ReactNode, useEffect, useState } from 'react';
import { AccessibilityInfo, type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { useTranslate } from '@/localization/i18n';
import { capitals } from '../capitals';
import { Icon } from '../icons/Icon';
import { NoticeSheet } from '../sheets/NoticeSheet';
import { Tap } from '../Tap';
import { Text } from '../Text';
import { radius, size, space, tone } from '../theme';

export interface FieldProps {
  label?: string;
  required?: boolean;
  /** What is wrong with the value, as the user reads it. */
  error?: string;
  /** Can't be filled right now. */
  disabled?: boolean;
  /** Is there to be read: computed, or fixed. */
  readOnly?: boolean;
  /** Explains the field in a sheet that opens from an icon after the label. */
  info?: { text: string; button: string };
  style?: StyleProp<ViewStyle>;
  testID?: string;
}

interface Props extends Omit<FieldProps, 'testID' | 'readOnly'> {
  focused?: boolean;
  errorId?: string;
  boxStyle?: StyleProp<ViewStyle>;
  children: ReactNode;
}

/** The box around whatever is filled in: label on its edge, star, error line, and the colours of each state. */
export function FieldFrame({
  label,
  required,
  error,
  disabled,
  info,
  focused,
  errorId,
  boxStyle,
  style,
  children,
}: Props) {
  const t = useTranslate();
  const [explaining, setExplaining] = useState(false);
  const border = disabled
    ? styles.off
    : [focused && styles.focused, error && styles.wrong, error && focused && styles.wrongFocused];
  const color = disabled
    ? tone.disabledLabel
    : error
      ? tone.errorText
      : focused
        ? tone.link
        : tone.label;
  return (
    <View style={style}>
      <View style={[styles.box, border, boxStyle]}>
        {children}
        {label ? (
          <View style={styles.label}>
            <Text
              variant="label"
              color={color}
              numberOfLines={1}
              style={styles.shrink}
              aria-hidden
              aria-disabled={disabled}
            >
              {capitals(label)}
              {required && (
                <Text variant="label" color={disabled ? color : tone.error}>
                  {' *'}
                </Text>
              )}
            </Text>
            {info && (
              <Tap
                onPress={() => setExplaining(true)}
                aria-label={t('MORE_INFORMATION')}
                hitSlop={14}
              >
                <Icon name="info" size={16} color={tone.action} />
              </Tap>
            )}
          </View>
        ) : null}
      </View>
      {error ? <ErrorLine id={errorId} text={error} /> : null}
      {info && (
        <NoticeSheet
          {...info}
          warning={false}
          open={explaining}
          onClose={() => setExplaining(false)}
        />
      )}
    </View>
  );
}

/** Says what is wrong, to the eye and to a screen reader. */
export function ErrorLine({ text, id }: { text: string; id?: string }) {
  useEffect(() => AccessibilityInfo.announceForAccessibility(text), [text]);
  return (
    <Text variant="caption" color={tone.errorText} role="alert" id={id} style={styles.error}>
      {text}
    </Text>
  );
}

const styles = StyleSheet.create({
  box: {
    flexDirection: 'row',
    alignItems: 'center',
    minHeight: size.field,
    borderWidth: 1,
    borderColor: tone.edge,
    borderRadius: radius.field,
    backgroundColor: tone.page,
  },
  focused: { borderColor: tone.action, boxShadow: `0 0 0 1px ${tone.action}` },
  wrong: { borderColor: tone.error },
  wrongFocused: { boxShadow: `0 0 0 1px ${tone.error}` },
  off: { borderColor: tone.disabledLine },
  label: {
    position: 'absolute',
    top: 0,
    transform: [{ translateY: '-50%' }],
    left: 10,
    maxWidth: '92%',
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.xs,
    paddingHorizontal: 6,
    backgroundColor: tone.page,
  },
  shrink: { flexShrink: 1 },
  error: { marginTop: space.xs + 2, marginHorizontal: space.l },
});
