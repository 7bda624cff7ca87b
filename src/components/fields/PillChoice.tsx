import type { Ref } from 'react';
import { StyleSheet, View, type ViewInstance } from 'react-native';
import { Icon } from '../icons/Icon';
import { Text } from '../Text';
import { Touchable } from '../Touchable';
import { cornerRadius, spacing, themeColors } from '../theme';
import { FieldError } from './FieldFrame';
import type { ListItemKey } from './listItemIdsAndNames';
import { ReadOnlyField } from './ReadOnlyField';

interface Option<Key extends ListItemKey> {
  id: Key;
  name: string;
}

interface PillProps<Key extends ListItemKey> {
  options: readonly Option<Key>[] | undefined;
  label?: string;
  required?: boolean;
  disabled?: boolean;
  /** Makes the field read-only: it shows only the selected options, as text. */
  readOnly?: boolean;
  error?: string;
  /** Ref to the first option, which gets the focus when the form moves to this field. */
  ref?: Ref<ViewInstance>;
}

interface PillsProps<Key extends ListItemKey> extends PillProps<Key> {
  multiple?: boolean;
  isChosen: (id: Key) => boolean;
  onPress: (id: Key) => void;
}

function Pills<Key extends ListItemKey>({
  options = [],
  label,
  required,
  disabled = false,
  readOnly = false,
  error,
  ref,
  multiple = false,
  isChosen,
  onPress,
}: PillsProps<Key>) {
  if (readOnly) {
    const names = options.filter(({ id }) => isChosen(id)).map(({ name }) => name);
    return <ReadOnlyField label={label ?? ''} text={names.join(', ')} />;
  }
  return (
    <View
      role={multiple ? 'group' : 'radiogroup'}
      aria-label={label}
      aria-disabled={disabled}
      style={styles.field}
    >
      {label ? (
        <Text variant="caption" color={disabled ? themeColors.disabledLabel : themeColors.label}>
          {label}
          {required && (
            <Text
              variant="caption"
              color={disabled ? themeColors.disabledLabel : themeColors.error}
            >
              {' *'}
            </Text>
          )}
        </Text>
      ) : null}
      <View style={styles.pills}>
        {options.map(({ id, name }, at) => {
          const chosen = isChosen(id);
          const color = disabled
            ? themeColors.disabled
            : chosen
              ? themeColors.onAction
              : themeColors.text;
          return (
            <Touchable
              key={id}
              ref={at === 0 ? ref : undefined}
              role={multiple ? 'checkbox' : 'radio'}
              aria-checked={chosen}
              disabled={disabled}
              onPress={() => onPress(id)}
              style={[
                styles.pill,
                chosen && styles.chosen,
                disabled && styles.disabled,
                chosen && disabled && styles.chosenDisabled,
              ]}
            >
              {chosen && <Icon name="check" size={16} color={color} />}
              <Text color={color} style={styles.name}>
                {name}
              </Text>
            </Touchable>
          );
        })}
      </View>
      {error ? <FieldError text={error} /> : null}
    </View>
  );
}

interface OneProps<Key extends ListItemKey> extends PillProps<Key> {
  value: Key | '' | null | undefined;
  /**
   * Called with the id of the pressed option, or with "" if the user has deselected it. A required
   * option can't be deselected.
   */
  onChange: (id: Key | '') => void;
}

/**
 * A field in which users select one of a few options. All options are visible.
 * `<PillChoice label={t('SEX')} options={genders} value={gender} onChange={setGender} />`
 */
export function PillChoice<Key extends ListItemKey>({ value, onChange, ...props }: OneProps<Key>) {
  return (
    <Pills
      {...props}
      isChosen={(id) => id === value}
      onPress={(id) => onChange(id === value && !props.required ? '' : id)}
    />
  );
}

interface ManyProps<Key extends ListItemKey> extends PillProps<Key> {
  value: readonly Key[] | null | undefined;
  onChange: (ids: Key[]) => void;
  /** Lets users select only one option. The field's value is a list nevertheless. */
  single?: boolean;
}

/**
 * A field in which users select any number of options. All options are visible.
 * `<MultiPillChoice options={findings} value={ids} onChange={setIds} />`
 */
export function MultiPillChoice<Key extends ListItemKey>({
  value,
  onChange,
  single = false,
  ...props
}: ManyProps<Key>) {
  const ids = value ?? [];
  const otherIds = (id: Key) => (single ? [] : ids.filter((other) => other !== id));
  return (
    <Pills
      {...props}
      multiple={!single}
      isChosen={(id) => ids.includes(id)}
      onPress={(id) => onChange(ids.includes(id) ? otherIds(id) : [...otherIds(id), id])}
    />
  );
}

/** Width of the tick that marks a selected option, including the gap after the tick. */
const TICK_WIDTH = 16 + spacing.xs;

const styles = StyleSheet.create({
  field: { gap: spacing.s },
  pills: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.s },
  pill: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.xs,
    minHeight: 44,
    maxWidth: '100%',
    paddingHorizontal: TICK_WIDTH,
    paddingVertical: spacing.xs,
    borderWidth: 1,
    borderColor: themeColors.edge,
    borderRadius: cornerRadius.full,
    backgroundColor: themeColors.page,
  },
  // The tick of a selected option replaces a part of the padding on both sides, so that the option
  // keeps its width when it is selected.
  chosen: {
    paddingHorizontal: TICK_WIDTH / 2,
    borderColor: themeColors.action,
    backgroundColor: themeColors.action,
  },
  name: { flexShrink: 1 },
  disabled: { borderColor: themeColors.disabledLine, backgroundColor: themeColors.page },
  chosenDisabled: { backgroundColor: themeColors.sunken },
});
