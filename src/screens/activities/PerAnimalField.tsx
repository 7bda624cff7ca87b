import { type RefCallback, useRef, useState } from 'react';
import { FlatList, StyleSheet, View, type ViewInstance } from 'react-native';
import { Button } from '@/components/Button';
import { DateField } from '@/components/dates/DateField';
import { FormButtons } from '@/components/FormButtons';
import { Control } from '@/components/fields/controls';
import { ErrorLine } from '@/components/fields/FieldFrame';
import { SearchField } from '@/components/fields/SearchField';
import { Icon } from '@/components/icons/Icon';
import { BottomSheet, type SheetProps } from '@/components/sheets/BottomSheet';
import { useOnOpen } from '@/components/sheets/useOnOpen';
import { Text } from '@/components/Text';
import { space } from '@/components/theme';
import { animalTypeIcon } from '@/constants/animals';
import { useTranslate } from '@/localization/i18n';
import { typeAnew } from '@/platform/keyboard';
import { formatAmount } from '@/utils/numbers';
import type { PerAnimal } from './perAnimal';

interface Look {
  title: string;
  /** Beside each figure: "lbs" */
  unit: string;
  /** What the day and the figure are: "Weaning Date", "Weaning Weight" */
  day: string;
  figure: string;
  /** Whether what is typed can be, or become, a figure. */
  pattern: RegExp;
}

interface Props extends Look {
  entries: PerAnimal[];
  onChange: (entries: PerAnimal[]) => void;
  /** Says how many have a figure of their own, or asks whether any should. */
  text: string;
  error?: string;
  disabled: boolean;
}

/** Leads from the figure for all animals to those of single ones. */
export function PerAnimalField({ entries, onChange, text, error, disabled, ...look }: Props) {
  const t = useTranslate();
  const [open, setOpen] = useState(false);
  return (
    <View>
      <View style={styles.link}>
        <Text style={styles.grow}>{text}</Text>
        <Button look="quiet" label={t('EDIT')} disabled={disabled} onPress={() => setOpen(true)} />
      </View>
      {error && <ErrorLine text={error} />}
      <PerAnimalSheet
        {...look}
        open={open}
        onClose={() => setOpen(false)}
        entries={entries}
        onSave={(changed) => {
          setOpen(false);
          onChange(changed);
        }}
      />
    </View>
  );
}

interface SheetOwnProps extends SheetProps, Look {
  entries: PerAnimal[];
  onSave: (entries: PerAnimal[]) => void;
}

/** Changes a copy: only "Save" hands it over, every other way out brings back what stood before. */
function PerAnimalSheet({ open, onClose, entries, onSave, title, ...look }: SheetOwnProps) {
  const [draft, setDraft] = useState(entries);
  const [search, setSearch] = useState('');
  useOnOpen(open, () => {
    setDraft(entries);
    setSearch('');
  });
  const wanted = search.trim().toLowerCase();
  const shown = draft.filter(({ visualId }) => visualId.toLowerCase().includes(wanted));
  const list = useRef<FlatList<PerAnimal>>(null);
  const inputs = useRef(new Map<string, ViewInstance | null>());
  /** Many are entered one after the other, without leaving the keyboard. */
  const goTo = (at: number) => {
    const next = shown[at];
    if (!next) return;
    list.current?.scrollToIndex({ index: at, animated: false });
    const input = inputs.current.get(next.animalLocalId);
    if (input) typeAnew(input, formatAmount(next.value));
  };
  const change = (changed: PerAnimal) =>
    setDraft((now) =>
      now.map((entry) => (entry.animalLocalId === changed.animalLocalId ? changed : entry)),
    );
  return (
    <BottomSheet
      open={open}
      onClose={onClose}
      title={title}
      height={520}
      footer={<FormButtons onCancel={() => onClose('button')} onSave={() => onSave(draft)} />}
    >
      <SearchField value={search} onChange={setSearch} />
      <FlatList
        ref={list}
        data={shown}
        keyExtractor={({ animalLocalId }) => animalLocalId}
        renderItem={({ item, index }) => (
          <Entry
            {...look}
            entry={item}
            onChange={change}
            inputRef={(input) => void inputs.current.set(item.animalLocalId, input)}
            onNext={index + 1 < shown.length ? () => goTo(index + 1) : undefined}
          />
        )}
        // A row that is not drawn yet can't be gone to.
        onScrollToIndexFailed={() => undefined}
        keyboardShouldPersistTaps="handled"
        initialNumToRender={6}
        // Every key draws them anew.
        windowSize={3}
        style={styles.list}
      />
    </BottomSheet>
  );
}

interface EntryProps extends Omit<Look, 'title'> {
  entry: PerAnimal;
  onChange: (entry: PerAnimal) => void;
  inputRef: RefCallback<ViewInstance>;
  /** Leads to the figure of the next animal. */
  onNext?: () => void;
}

function Entry({ entry, onChange, inputRef, onNext, unit, day, figure, pattern }: EntryProps) {
  const typing = {
    returnKeyType: onNext ? 'next' : 'done',
    submitBehavior: onNext ? 'submit' : 'blurAndSubmit',
    onSubmitEditing: onNext,
  };
  return (
    <View style={styles.entry}>
      <View style={styles.animal}>
        <Icon name={animalTypeIcon(entry.animalTypeId)} size={22} />
        <Text variant="item">{entry.visualId}</Text>
      </View>
      <View style={styles.fields}>
        <DateField
          label={day}
          value={entry.date}
          onChange={(date) => onChange({ ...entry, date })}
          style={styles.day}
        />
        <Control
          {...{ ...typing, unit, maxLength: 15, style: styles.grow }}
          ref={inputRef}
          control="amount"
          label={figure}
          value={entry.value}
          onChange={(value) =>
            (value === '' || pattern.test(String(value))) &&
            onChange({ ...entry, value: String(value) })
          }
        />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  link: { flexDirection: 'row', alignItems: 'center', gap: space.s, marginTop: -space.m },
  grow: { flex: 1 },
  // Wide enough for a day on one line.
  day: { flex: 1.3 },
  list: { flex: 1, marginTop: space.s },
  entry: { gap: space.m, paddingTop: space.m, paddingBottom: space.l },
  animal: { flexDirection: 'row', alignItems: 'center', gap: space.s },
  fields: { flexDirection: 'row', gap: space.s },
});
