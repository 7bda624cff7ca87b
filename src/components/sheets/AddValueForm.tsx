import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { newLocalId } from '@/database/localId';
import { useTranslate } from '@/localization/i18n';
import type { Translate } from '@/localization/translationKey';
import { validInput } from '@/utils/validationPatterns';
import { Button, ButtonRow } from '../Button';
import type { ListItem } from '../fields/listItem';
import { TextField } from '../fields/TextField';
import { failureText } from '../hooks/failureText';
import { space } from '../theme';

export interface AddValue {
  /** "Add New Breed" */
  label: string;
  inputLabel: string;
  placeholder?: string;
  minLength?: number;
  maxLength?: number;
  pattern?: RegExp;
  /** Drawn for an empty list; without it an empty list opens on the form. */
  empty?: { message: string; description?: string };
  /**
   * Gives the new value to choose, if that is still to be done. Fails in words where it adds none, and
   * gets the same idempotency key with every retry.
   */
  onAdd: (name: string, idempotencyKey: string) => Promise<ListItem | undefined>;
}

interface Props {
  add: AddValue;
  onCancel: () => void;
  /** Whether a name stands in the field. */
  onTyped: (typed: boolean) => void;
  onAdded: (item: ListItem | undefined) => void;
}

type Rules = Pick<AddValue, 'minLength' | 'maxLength' | 'pattern'>;

function faultOf(
  name: string,
  { minLength = 1, maxLength, pattern = validInput }: Rules,
  t: Translate,
) {
  if (name === '') return t('REQUIRED');
  if (maxLength && name.length > maxLength)
    return t('MAX_LIMIT_MESSAGE').replace('$', `${maxLength}`);
  if (!pattern.test(name)) return t('ONLY_NUMBERS_ALPHANUMERIC_ALLOWED');
  if (name.length < minLength) return t('MIN_LIMIT_MESSAGE').replace('$', `${minLength}`);
  return undefined;
}

/** The one field with which a list grows. What the list's owner refuses is said under the name, which stays. */
export function AddValueForm({ add, onCancel, onTyped, onAdded }: Props) {
  const t = useTranslate();
  const [name, setName] = useState('');
  const [tried, setTried] = useState(false);
  const [refusal, setRefusal] = useState('');
  const [busy, setBusy] = useState(false);
  const [idempotencyKey] = useState(newLocalId);
  const fault = faultOf(name, add, t);

  const submit = async () => {
    setTried(true);
    setRefusal('');
    if (fault || busy) return;
    setBusy(true);
    try {
      onAdded(await add.onAdd(name, idempotencyKey));
    } catch (failure) {
      setRefusal(failureText(failure));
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
          setRefusal('');
        }}
        maxLength={add.maxLength}
        error={(tried && fault) || refusal || undefined}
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
  form: { gap: space.field, paddingTop: space.l },
});
