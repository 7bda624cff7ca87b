import type { FieldValues } from 'react-hook-form';
import { useWindowDimensions } from 'react-native';
import { useTranslate } from '@/localization/i18n';
import { KeyboardScrollView } from '@/platform/keyboard';
import { Button, ButtonRow } from '../Button';
import { type Field, Fields, type FieldsForm } from '../fields/Fields';
import { space } from '../theme';
import { BottomSheet, type SheetProps } from './BottomSheet';

interface Props<Values extends FieldValues> extends SheetProps {
  title: string;
  form: FieldsForm<Values>;
  fields: readonly Field<Values>[];
  onApply: (values: Values) => void;
  /** Takes every filter away. */
  onClear: () => void;
}

/** Whether a filter says anything. */
const isSet = (value: unknown) =>
  Boolean(value) && (!Array.isArray(value) || value.length > 0) && value !== '0';

/** How many filters are set: for the badge on the button that opens them. */
export const countFilters = (filters: object, besides: readonly string[] = []) =>
  Object.entries(filters).filter(([name, value]) => !besides.includes(name) && isSet(value)).length;

/**
 * The filters of a list. What is changed counts only once it is applied: the cross, the backdrop and
 * the back button bring back what stood when the sheet opened.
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
  const { height } = useWindowDimensions();
  return (
    <BottomSheet
      open={open}
      onClose={(by) => {
        form.reset();
        onClose(by);
      }}
      title={title}
      height={height * 0.9}
      footer={
        <ButtonRow>
          <Button look="secondary" label={t('CLEAR_ALL')} onPress={onClear} />
          <Button
            label={t('APPLY')}
            onPress={form.submit((values) => {
              // What is applied is what the sheet opens with next time.
              form.reset(values);
              onApply(values);
            })}
          />
        </ButtonRow>
      }
    >
      <KeyboardScrollView
        ref={form.scrollRef}
        keyboardShouldPersistTaps="handled"
        contentContainerStyle={{ gap: space.field, paddingVertical: space.l }}
      >
        <Fields form={form} fields={fields} />
      </KeyboardScrollView>
    </BottomSheet>
  );
}
