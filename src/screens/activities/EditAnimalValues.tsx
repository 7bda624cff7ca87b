import { type Ref, type RefCallback, useId, useRef, useState } from 'react';
import { FlatList, StyleSheet, View, type ViewInstance } from 'react-native';
import { Button } from '@/components/Button';
import { DateField } from '@/components/dates/DateField';
import { FormButtons } from '@/components/FormButtons';
import { AmountField } from '@/components/fields/AmountField';
import { FieldError } from '@/components/fields/FieldFrame';
import { SearchField } from '@/components/fields/SearchField';
import {
  findValidationError,
  type Validator,
  validationMessage,
} from '@/components/fields/validators';
import { useScreenTimeout } from '@/components/hooks/useScreenTimeout';
import { Icon } from '@/components/icons/Icon';
import { BottomSheet, type SheetProps } from '@/components/sheets/BottomSheet';
import { useOnOpen } from '@/components/sheets/useOnOpen';
import { Text } from '@/components/Text';
import { space } from '@/components/theme';
import { animalTypeIcon } from '@/constants/animals';
import { useTranslate } from '@/localization/i18n';
import type { AnimalValue } from './animalValues';

interface Look {
  title: string;
  /** Beside each figure: "lbs" */
  unit: string;
  /** What the day and the figure are: "Weaning Date", "Weaning Weight" */
  day: string;
  figure: string;
  /** What is asked of each figure; there may be none. */
  checks: readonly Validator[];
}

interface Props extends Look {
  entries: AnimalValue[];
  onChange: (entries: AnimalValue[]) => void;
  /** What the figure for all makes for each of them. */
  share?: string;
  /** Says how many have a figure of their own, or asks whether any should. */
  text: string;
  error?: string;
  disabled: boolean;
  ref?: Ref<ViewInstance>;
}

/** Leads from the figure for all animals to those of single ones. */
export function EditAnimalValues({
  entries,
  onChange,
  share,
  text,
  error,
  disabled,
  ref,
  ...look
}: Props) {
  const t = useTranslate();
  const [open, setOpen] = useState(false);
  return (
    <View>
      <View style={styles.link}>
        <View style={styles.grow}>
          {share && <Text variant="strong">{share}</Text>}
          <Text>{text}</Text>
        </View>
        <Button
          ref={ref}
          look="quiet"
          label={t('EDIT')}
          disabled={disabled}
          onPress={() => setOpen(true)}
        />
      </View>
      {error && <FieldError text={error} />}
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
  entries: AnimalValue[];
  onSave: (entries: AnimalValue[]) => void;
}

/** Changes a copy: only "Save" hands it over, every other way out brings back what stood before. */
function PerAnimalSheet({ open, onClose, entries, onSave, title, checks, ...look }: SheetOwnProps) {
  const t = useTranslate();
  const after = useScreenTimeout();
  const [draft, setDraft] = useState(entries);
  const [typed, setTyped] = useState(false);
  const [search, setSearch] = useState('');
  /** Whose figure kept all from being saved. It stands alone, wherever it was, until somebody searches on. */
  const [wrong, setWrong] = useState<string>();
  const lookFor = (text: string) => {
    setSearch(text);
    setWrong(undefined);
  };
  useOnOpen(open, () => {
    setTyped(false);
    setDraft(entries);
    lookFor('');
  });
  const faultIn = ({ value }: AnimalValue) => findValidationError(checks, value, {});
  const wanted = search.trim().toLowerCase();
  const shown = draft.filter(({ animalLocalId, visualId }) =>
    wrong ? animalLocalId === wrong : visualId.toLowerCase().includes(wanted),
  );
  const list = useRef<FlatList<AnimalValue>>(null);
  const inputs = useRef(new Map<string, ViewInstance | null>());
  const goTo = (index: number, { animalLocalId }: AnimalValue) => {
    list.current?.scrollToIndex({ index, animated: false });
    inputs.current.get(animalLocalId)?.focus();
  };
  const save = () => {
    const first = draft.find(faultIn);
    if (!first) return onSave(draft);
    setSearch(first.visualId);
    setWrong(first.animalLocalId);
    after(0, () => inputs.current.get(first.animalLocalId)?.focus());
  };
  const change = (changed: AnimalValue) => {
    setTyped(true);
    setDraft((now) =>
      now.map((entry) => (entry.animalLocalId === changed.animalLocalId ? changed : entry)),
    );
  };
  return (
    <BottomSheet
      open={open}
      onClose={onClose}
      title={title}
      unsaved={typed}
      height={520}
      footer={<FormButtons onCancel={() => onClose('button')} onSave={save} />}
    >
      <SearchField value={search} onChange={lookFor} />
      <FlatList
        ref={list}
        data={shown}
        keyExtractor={({ animalLocalId }) => animalLocalId}
        renderItem={({ item, index }) => {
          const next = shown[index + 1];
          const fault = wrong ? faultIn(item) : undefined;
          return (
            <Entry
              {...look}
              entry={item}
              onChange={change}
              error={fault && validationMessage(t, fault)}
              inputRef={(input) => void inputs.current.set(item.animalLocalId, input)}
              // Many are entered one after the other, without leaving the keyboard.
              onNext={next && (() => goTo(index + 1, next))}
            />
          );
        }}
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

interface EntryProps extends Omit<Look, 'title' | 'checks'> {
  entry: AnimalValue;
  onChange: (entry: AnimalValue) => void;
  error?: string;
  inputRef: RefCallback<ViewInstance>;
  /** Leads to the figure of the next animal. */
  onNext?: () => void;
}

function Entry({ entry, onChange, error, inputRef, onNext, unit, day, figure }: EntryProps) {
  const whose = { id: useId(), name: entry.visualId };
  return (
    <View style={styles.entry}>
      <View style={styles.animal}>
        <Icon name={animalTypeIcon(entry.animalTypeId)} size={22} />
        <Text variant="item" id={whose.id}>
          {entry.visualId}
        </Text>
      </View>
      <View style={styles.fields}>
        <DateField
          label={day}
          describedBy={whose}
          value={entry.date}
          onChange={(date) => onChange({ ...entry, date })}
          style={styles.day}
        />
        <AmountField
          ref={inputRef}
          label={figure}
          describedBy={whose}
          value={entry.value}
          onChange={(value) => onChange({ ...entry, value })}
          error={error}
          unit={unit}
          maxLength={15}
          returnKeyType={onNext ? 'next' : 'done'}
          submitBehavior={onNext ? 'submit' : 'blurAndSubmit'}
          onSubmitEditing={onNext}
          style={styles.grow}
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
