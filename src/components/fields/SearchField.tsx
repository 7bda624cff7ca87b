import { useState } from 'react';
import { StyleSheet, TextInput, View } from 'react-native';
import { useTranslate } from '@/localization/i18n';
import { stringIsEmpty } from '@/utils/texts';
import { IconButton } from '../IconButton';
import { Icon } from '../icons/Icon';
import { radius, size, space, tone } from '../theme';
import { bareInput } from './inputStyle';

interface Props {
  value: string;
  onChange: (text: string) => void;
  placeholder?: string;
}

/** A search field with a button that clears it. `<SearchField value={search} onChange={setSearch} />` */
export function SearchField({ value, onChange, placeholder }: Props) {
  const t = useTranslate();
  const hint = placeholder ?? t('SEARCH');
  const [focused, setFocused] = useState(false);
  return (
    <View style={[styles.box, focused && styles.focused]}>
      <Icon name="search" size={22} color={stringIsEmpty(value) ? tone.placeholder : tone.title} />
      <TextInput
        value={value}
        onChangeText={onChange}
        onFocus={() => setFocused(true)}
        onBlur={() => setFocused(false)}
        placeholder={hint}
        placeholderTextColor={tone.label}
        selectionColor={tone.action}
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
          color={tone.quiet}
          label={t('CLEAR')}
          onPress={() => onChange('')}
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
    paddingLeft: space.l,
    borderWidth: 1,
    borderColor: tone.edge,
    borderRadius: radius.field,
    backgroundColor: tone.sunken,
  },
  focused: { borderColor: tone.action, boxShadow: `0 0 0 1px ${tone.action}` },
  input: { ...bareInput, paddingHorizontal: space.m },
});
