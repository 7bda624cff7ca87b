import { useState } from 'react';
import { deviceNumberFormat } from '@/platform/numberFormat';
import { formatAmount, parseAmount, toTypedAmount } from '@/utils/numbers';
import { TextField, type TextFieldProps } from './TextField';

/**
 * Money, weights, areas, litres: `<AmountField label={t('COST')} value={cost} onChange={setCost} />`.
 * Whoever types sees exactly what they type. The form gets the amount in plain digits, or the text
 * itself where that can't be read for certain, which `isClear` refuses.
 */
export function AmountField({
  value = '',
  onChange,
  onFocus,
  onBlur,
  maxLength,
  ...field
}: TextFieldProps) {
  /** While somebody is in the field: the text, and the amount that it stands for. */
  const [typed, setTyped] = useState<{ text: string; amount: string }>();
  const toType = () => toTypedAmount(value, deviceNumberFormat());
  // Something else may have set another amount meanwhile.
  const text = typed?.amount === value ? typed.text : typed ? toType() : formatAmount(value);
  return (
    <TextField
      inputMode="decimal"
      {...field}
      selectOnFocus
      // Android would cut off what the commas make longer.
      maxLength={typed && maxLength}
      value={text}
      onFocus={(event) => {
        setTyped({ text: toType(), amount: value });
        onFocus?.(event);
      }}
      onChange={(text) => {
        const amount = parseAmount(text, deviceNumberFormat()) ?? text;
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
