import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { fillPlaceholders } from '@/localization/fillPlaceholders';
import { useTranslate } from '@/localization/i18n';
import type { Translate } from '@/localization/translationKey';
import { validInput } from '@/utils/inputPatterns';
import { Button, ButtonRow } from '../Button';
import { createIdempotencyKeys, type IdempotencyKeys } from '../fields/createIdempotencyKeys';
import type { ListItem } from '../fields/listItemIdsAndNames';
import { TextField } from '../fields/TextField';
import { toErrorMessage } from '../hooks/toErrorMessage';
import { spacing } from '../theme';

export interface AddValueOptions {
  /** Label of the button that opens this form, and title of its sheet: "Add New Breed" */
  label: string;
  inputLabel: string;
  placeholder?: string;
  minLength?: number;
  maxLength?: number;
  pattern?: RegExp;
  /**
   * The text that an empty list shows. Without this text, an empty list opens the form that adds a
   * value.
   */
  empty?: { message: string; description?: string };
  /**
   * Stores the value that the user has added to a list. Returns the value, which the field then
   * selects, or undefined if this function has already selected the value. Rejects with a message
   * for the user if the value can't be added.
   */
  onAdd: (name: string, keys: IdempotencyKeys) => Promise<ListItem | undefined>;
}

interface Props {
  add: AddValueOptions;
  onCancel: () => void;
  /**
   * Called whenever the user changes the name of the new value. `typed` is false if the name is
   * empty.
   */
  onTyped: (typed: boolean) => void;
  onAdded: (item: ListItem | undefined) => void;
}

type Rules = Pick<AddValueOptions, 'minLength' | 'maxLength' | 'pattern'>;

function findNameError(
  name: string,
  { minLength = 1, maxLength, pattern = validInput }: Rules,
  t: Translate,
) {
  if (name === '') return t('REQUIRED');
  if (maxLength && name.length > maxLength)
    return fillPlaceholders(t('MAX_LIMIT_MESSAGE'), maxLength);
  if (!pattern.test(name)) return t('ONLY_NUMBERS_ALPHANUMERIC_ALLOWED');
  if (name.length < minLength) return fillPlaceholders(t('MIN_LIMIT_MESSAGE'), minLength);
  return undefined;
}

/**
 * The form in which users add a value to a list. If adding fails, the form shows the error and
 * keeps the typed name.
 */
export function AddListValueForm({ add, onCancel, onTyped, onAdded }: Props) {
  const t = useTranslate();
  const [name, setName] = useState('');
  const [submitted, setSubmitted] = useState(false);
  const [addError, setAddError] = useState('');
  const [busy, setBusy] = useState(false);
  const [keys] = useState(createIdempotencyKeys);
  const nameError = findNameError(name, add, t);

  const submit = async () => {
    setSubmitted(true);
    setAddError('');
    if (nameError || busy) return;
    setBusy(true);
    try {
      onAdded(await add.onAdd(name, keys));
    } catch (failure) {
      setAddError(toErrorMessage(failure));
    }
    setBusy(false);
  };

  return (
    <View style={styles.form}>
      <TextField
        label={add.inputLabel}
        placeholder={add.placeholder ?? t('NOTES_PLACEHOLDER')}
        required
        autoFocus
        value={name}
        onChange={(text) => {
          setName(text);
          onTyped(text !== '');
          setAddError('');
        }}
        maxLength={add.maxLength}
        error={(submitted && nameError) || addError || undefined}
        returnKeyType="done"
        onSubmitEditing={submit}
      />
      <ButtonRow>
        <Button look="secondary" label={t('CANCEL')} onPress={onCancel} disabled={busy} />
        <Button label={t('ADD')} onPress={submit} loading={busy} />
      </ButtonRow>
    </View>
  );
}

const styles = StyleSheet.create({
  form: { gap: spacing.field, paddingTop: spacing.l },
});
