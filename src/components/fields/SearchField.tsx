import { useRef, useState } from 'react';
import { StyleSheet, TextInput, type TextInputInstance, View } from 'react-native';
import { useTranslate } from '@/localization/i18n';
import { hasMouse } from '@/platform/hasMouse';
import { stringIsEmpty } from '@/utils/texts';
import { IconButton } from '../IconButton';
import { Icon } from '../icons/Icon';
import { cornerRadius, size, spacing, themeColors } from '../theme';
import { borderlessInputStyle } from './FieldFrame';

interface Props {
  value: string;
  onChange: (text: string) => void;
  placeholder?: string;
}

/**
 * A search field with a button that clears it. `<SearchField value={search} onChange={setSearch}
 * />`
 */
export function SearchField({ value, onChange, placeholder }: Props) {
  const t = useTranslate();
  const hint = placeholder ?? t('SEARCH');
  const input = useRef<TextInputInstance>(null);
  const [focused, setFocused] = useState(false);
  const clear = () => {
    onChange('');
    // On a phone, this would open the keyboard.
    if (hasMouse) input.current?.focus();
  };
  return (
    <View style={[styles.box, focused && styles.focused]}>
      <Icon
        name="search"
        size={22}
        color={stringIsEmpty(value) ? themeColors.placeholder : themeColors.title}
      />
      <TextInput
        ref={input}
        value={value}
        onChangeText={onChange}
        onFocus={() => setFocused(true)}
        onBlur={() => setFocused(false)}
        placeholder={hint}
        placeholderTextColor={themeColors.label}
        selectionColor={themeColors.action}
        aria-label={hint}
        inputMode="search"
        returnKeyType="search"
        autoCorrect={false}
        style={styles.input}
      />
      {value !== '' && (
        <IconButton
          icon="close"
          iconSize={18}
          color={themeColors.quiet}
          label={t('CLEAR')}
          onPress={clear}
        />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  box: {
    flexDirection: 'row',
    alignItems: 'center',
    minHeight: size.search,
    paddingLeft: spacing.l,
    borderWidth: 1,
    borderColor: themeColors.edge,
    borderRadius: cornerRadius.field,
    backgroundColor: themeColors.sunken,
  },
  focused: { borderColor: themeColors.action, boxShadow: `0 0 0 1px ${themeColors.action}` },
  input: { ...borderlessInputStyle, paddingHorizontal: spacing.m },
});
