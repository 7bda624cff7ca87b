import { useState } from 'react';
import { getDeviceNumberFormat } from '@/platform/deviceNumberFormat';
import { formatAmount, formatAmountForInput, normalizeTypedAmount } from '@/utils/numbers';
import { TextField, type TextFieldProps } from './TextField';

/**
 * A field for money, weights, areas and volumes: `<NumericField label={t('COST')} value={cost}
 * onChange={setCost} />`. The text never changes while the user types. `onChange` gets the amount
 * in plain digits. If the text is ambiguous, `onChange` gets the text itself, and
 * `rejectInvalidAmount` reports an error.
 */
export function NumericField({
  value = '',
  onChange,
  onFocus,
  onBlur,
  maxLength,
  ...field
}: TextFieldProps) {
  /** While the user edits the field: the typed text, and the amount that this text stands for. */
  const [typed, setTyped] = useState<{ text: string; amount: string }>();
  const toEditableText = () => formatAmountForInput(value, getDeviceNumberFormat());
  // Other code may have changed the amount while the user was typing. The field then shows the new
  // amount instead of the typed text.
  const text =
    typed?.amount === value ? typed.text : typed ? toEditableText() : formatAmount(value);
  return (
    <TextField
      inputMode="decimal"
      {...field}
      selectOnFocus
      // `maxLength` limits the text only while the user is typing. Afterwards, the field adds
      // commas to the amount, and Android would cut off the longer text.
      maxLength={typed && maxLength}
      value={text}
      onFocus={(event) => {
        setTyped({ text: toEditableText(), amount: value });
        onFocus?.(event);
      }}
      onChange={(text) => {
        const amount = normalizeTypedAmount(text, getDeviceNumberFormat()) ?? text;
        setTyped({ text, amount });
        onChange(amount);
      }}
      onBlur={(event) => {
        setTyped(undefined);
        onBlur?.(event);
      }}
    />
  );
}
