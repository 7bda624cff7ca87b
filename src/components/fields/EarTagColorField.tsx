import type { Ref } from 'react';
import { StyleSheet, View, type ViewInstance } from 'react-native';
import { Icon } from '../icons/Icon';
import { Text } from '../Text';
import { Touchable } from '../Touchable';
import { cornerRadius, size, spacing, themeColors } from '../theme';
import {
  findSelectedName,
  getItemIdForForm,
  type ListItem,
  type ListItemKey,
} from './listItemIdsAndNames';
import { ReadOnlyField } from './ReadOnlyField';

/**
 * Hex code of the ear tag colour white. When users select this colour, its tick mark is black,
 * because a white tick mark would be invisible.
 */
const white = '#FFFFFF';

/** A colour. `description` contains the hex code. */
interface ColorItem extends ListItem {
  description?: string | null;
}

interface Props {
  options: readonly ColorItem[];
  label: string;
  value: ListItemKey | null | undefined;
  onChange: (key: ListItemKey) => void;
  /**
   * Called with the id of the colour that the user has selected, or with 0 if they have pressed the
   * selected colour again to remove it.
   */
  optional?: boolean;
  disabled?: boolean;
  readOnly?: boolean;
  /** Ref to the first colour, which gets the focus when the form moves to this field. */
  ref?: Ref<ViewInstance>;
}

/**
 * A field in which users select the colour of an ear tag.
 * `<EarTagColorField label={t('EAR_TAG_COLOR')} options={colors} value={colorId} onChange={setColorId} />`
 */
export function EarTagColorField({
  options,
  label,
  value,
  onChange,
  optional = false,
  disabled = false,
  readOnly = false,
  ref,
}: Props) {
  if (readOnly) return <ReadOnlyField label={label} text={findSelectedName(options, value)} />;
  return (
    <View role="radiogroup" aria-label={label} aria-disabled={disabled} style={styles.field}>
      <Text variant="caption" color={disabled ? themeColors.disabledLabel : themeColors.label}>
        {label}
      </Text>
      <View style={styles.swatches}>
        {options.map((option, at) => {
          const key = getItemIdForForm(option);
          const chosen = key === value;
          const fill = disabled ? themeColors.disabledLine : (option.description ?? undefined);
          const tick =
            option.description?.toUpperCase() === white ? themeColors.title : themeColors.onAction;
          return (
            <Touchable
              key={key}
              ref={at === 0 ? ref : undefined}
              role="radio"
              aria-label={option.name ?? ''}
              aria-checked={chosen}
              disabled={disabled}
              onPress={() => onChange(optional && chosen ? 0 : key)}
              style={[styles.cell, chosen && styles.chosen]}
            >
              <View style={[styles.swatch, { backgroundColor: fill }]}>
                {chosen && (
                  <Icon name="check" size={20} color={disabled ? themeColors.disabled : tick} />
                )}
              </View>
            </Touchable>
          );
        })}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  field: { gap: spacing.s },
  swatches: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.s },
  cell: {
    width: size.touch,
    height: size.touch,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 2,
    borderColor: 'transparent',
    borderRadius: cornerRadius.full,
  },
  chosen: { borderColor: themeColors.link },
  swatch: {
    width: 34,
    height: 34,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1,
    borderColor: themeColors.edge,
    borderRadius: cornerRadius.full,
  },
});
