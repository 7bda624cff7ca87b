import type { FieldValues } from 'react-hook-form';
import { View } from 'react-native';
import { useTranslate } from '@/localization/i18n';
import { Button, ButtonRow } from '../Button';
import { type FieldDefinition, FormFields, type FormFieldsState } from '../fields/FormFields';
import { spacing } from '../theme';
import { BottomSheet, type SheetProps } from './BottomSheet';

interface Props<Values extends FieldValues> extends SheetProps {
  title: string;
  form: FormFieldsState<Values>;
  fields: readonly FieldDefinition<Values>[];
  onApply: (values: Values) => void;
  /** Called when the user presses the button that removes all filters. */
  onClear: () => void;
}

/** Returns whether the value of a filter restricts the list. */
const isSet = (value: unknown) =>
  Boolean(value) && (!Array.isArray(value) || value.length > 0) && value !== '0';

/**
 * Counts the filters that are set, for the badge on the filter button. Skips the names in
 * `ignored`.
 */
export const countFilters = (filters: object, ignored: readonly string[] = []) =>
  Object.entries(filters).filter(([name, value]) => !ignored.includes(name) && isSet(value)).length;

/**
 * A sheet with the filters of a list. Changes take effect when the user presses "Apply". Closing
 * the sheet in any other way discards them.
 */
export function FilterSheet<Values extends FieldValues>({
  open,
  onClose,
  title,
  form,
  fields,
  onApply,
  onClear,
}: Props<Values>) {
  const t = useTranslate();
  return (
    <BottomSheet
      open={open}
      onClose={(by) => {
        form.reset();
        onClose(by);
      }}
      title={title}
      footer={
        <ButtonRow keepLastWidth>
          <Button look="secondary" label={t('CLEAR_ALL')} onPress={onClear} />
          <Button
            label={t('APPLY')}
            onPress={form.submit((values) => {
              // The applied filters become the form's default values, so that the sheet opens with
              // them the next time.
              form.reset(values);
              onApply(values);
            })}
          />
        </ButtonRow>
      }
    >
      <View style={{ gap: spacing.field }}>
        <FormFields form={form} fields={fields} />
      </View>
    </BottomSheet>
  );
}
