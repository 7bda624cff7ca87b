import { type Ref, type RefCallback, useId, useRef, useState } from 'react';
import { FlatList, StyleSheet, View, type ViewInstance } from 'react-native';
import { Button } from '@/components/Button';
import { DateField } from '@/components/dates/DateField';
import { FormButtons } from '@/components/FormButtons';
import { FieldError } from '@/components/fields/FieldFrame';
import { NumericField } from '@/components/fields/NumericField';
import { SearchField } from '@/components/fields/SearchField';
import {
  findValidationError,
  translateValidationError,
  type Validator,
} from '@/components/fields/validators';
import { useSetTimeoutWhileFocused } from '@/components/hooks/useSetTimeoutWhileFocused';
import { Icon } from '@/components/icons/Icon';
import { useScrollToTop } from '@/components/lists/useScrollToTop';
import { BottomSheet, type SheetProps } from '@/components/sheets/BottomSheet';
import { useOnSheetOpen } from '@/components/sheets/useOnSheetOpen';
import { Text } from '@/components/Text';
import { spacing } from '@/components/theme';
import { useHasLargeText } from '@/components/userTextSize';
import { getAnimalTypeIcon } from '@/constants/animals';
import { useTranslate } from '@/localization/i18n';
import { useIsPhoneHeldSideways } from '@/platform/heldSideways';
import { KeyboardAvoiderScrollView } from '@/platform/keyboard';
import type { AnimalWeightOrPrice } from './weightOrPricePerAnimal';

interface ValueProps {
  title: string;
  /** The unit beside each animal's weight or price, such as "lbs". */
  unit: string;
  /** Labels of the two fields of each animal, such as "Weaning Date" and "Weaning Weight". */
  dateLabel: string;
  valueLabel: string;
  /** Validators for each animal's weight or price. An empty field is valid. */
  checks: readonly Validator[];
}

interface Props extends ValueProps {
  entries: AnimalWeightOrPrice[];
  onChange: (entries: AnimalWeightOrPrice[]) => void;
  /** Text with each animal's equal share of the total price, such as "$66.67 for each animal". */
  shareText?: string;
  /**
   * Text beside the button "Edit": how many animals have a weight or price of their own, or a
   * question whether to enter one.
   */
  text: string;
  error?: string;
  disabled: boolean;
  ref?: Ref<ViewInstance>;
}

/** Button that opens a sheet for entering the weight or price of each animal. */
export function EditWeightsOrPricesButton({
  entries,
  onChange,
  shareText,
  text,
  error,
  disabled,
  ref,
  ...valueProps
}: Props) {
  const t = useTranslate();
  const [open, setOpen] = useState(false);
  return (
    <View>
      <View style={styles.link}>
        <View style={styles.grow}>
          {shareText && <Text variant="strong">{shareText}</Text>}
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
      <AnimalValuesSheet
        {...valueProps}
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

interface SheetOwnProps extends SheetProps, ValueProps {
  entries: AnimalWeightOrPrice[];
  onSave: (entries: AnimalWeightOrPrice[]) => void;
}

/**
 * Sheet for entering the date and the weight or price of each animal. Changes apply only when
 * "Save" is pressed.
 */
function AnimalValuesSheet({
  open,
  onClose,
  entries,
  onSave,
  title,
  checks,
  ...valueProps
}: SheetOwnProps) {
  const t = useTranslate();
  const after = useSetTimeoutWhileFocused();
  const [draft, setDraft] = useState(entries);
  const [changed, setChanged] = useState(false);
  const [search, setSearch] = useState('');
  /**
   * The animal whose invalid weight or price prevented saving. The list shows only this animal
   * until the user searches again.
   */
  const [invalidAnimalId, setInvalidAnimalId] = useState<string>();
  const searchFor = (text: string) => {
    setSearch(text);
    setInvalidAnimalId(undefined);
  };
  useOnSheetOpen(open, () => {
    setChanged(false);
    setDraft(entries);
    searchFor('');
  });
  const findError = ({ value }: AnimalWeightOrPrice) => findValidationError(checks, value, {});
  const query = search.trim().toLowerCase();
  const visibleEntries = draft.filter(({ animalLocalId, visualId }) =>
    invalidAnimalId ? animalLocalId === invalidAnimalId : visualId.toLowerCase().includes(query),
  );
  const list = useScrollToTop<AnimalWeightOrPrice>(query);
  // On a phone that is held sideways, the search field scrolls with the list. Otherwise, the weight or
  // price in use would not fit above the phone's keyboard.
  const searchScrolls = useIsPhoneHeldSideways();
  const searchField = <SearchField value={search} onChange={searchFor} />;
  const inputs = useRef(new Map<string, ViewInstance | null>());
  const focusEntry = (index: number, { animalLocalId }: AnimalWeightOrPrice) => {
    list.current?.scrollToIndex({ index, animated: false });
    inputs.current.get(animalLocalId)?.focus();
  };
  const save = () => {
    const firstInvalid = draft.find(findError);
    if (!firstInvalid) return onSave(draft);
    setSearch(firstInvalid.visualId);
    setInvalidAnimalId(firstInvalid.animalLocalId);
    after(0, () => inputs.current.get(firstInvalid.animalLocalId)?.focus());
  };
  const change = (changedEntry: AnimalWeightOrPrice) => {
    setChanged(true);
    setDraft((now) =>
      now.map((entry) =>
        entry.animalLocalId === changedEntry.animalLocalId ? changedEntry : entry,
      ),
    );
  };
  return (
    <BottomSheet
      open={open}
      onClose={onClose}
      title={title}
      unsaved={changed}
      height={520}
      footer={<FormButtons onCancel={() => onClose('button')} onSave={save} />}
    >
      {!searchScrolls && searchField}
      <FlatList
        ref={list}
        ListHeaderComponent={searchScrolls ? searchField : undefined}
        data={visibleEntries}
        keyExtractor={({ animalLocalId }) => animalLocalId}
        renderItem={({ item, index }) => {
          const next = visibleEntries[index + 1];
          const error = invalidAnimalId ? findError(item) : undefined;
          return (
            <Entry
              {...valueProps}
              entry={item}
              onChange={change}
              error={error && translateValidationError(t, error)}
              inputRef={(input) => void inputs.current.set(item.animalLocalId, input)}
              // The keyboard's "next" key moves to the field of the next animal.
              onNext={next && (() => focusEntry(index + 1, next))}
            />
          );
        }}
        // FlatList throws an error without this handler when it scrolls to a row that is not
        // rendered yet.
        onScrollToIndexFailed={() => undefined}
        renderScrollComponent={(props) => <KeyboardAvoiderScrollView {...props} />}
        keyboardShouldPersistTaps="handled"
        initialNumToRender={6}
        // Keeps few rows of the list rendered, because every keystroke renders them again.
        windowSize={3}
        style={styles.list}
      />
    </BottomSheet>
  );
}

interface EntryProps extends Omit<ValueProps, 'title' | 'checks'> {
  entry: AnimalWeightOrPrice;
  onChange: (entry: AnimalWeightOrPrice) => void;
  error?: string;
  inputRef: RefCallback<ViewInstance>;
  /** Moves the focus to the weight or price field of the next animal. */
  onNext?: () => void;
}

function Entry({
  entry,
  onChange,
  error,
  inputRef,
  onNext,
  unit,
  dateLabel,
  valueLabel,
}: EntryProps) {
  const largeText = useHasLargeText();
  const animalLabel = { id: useId(), name: entry.visualId };
  return (
    <View style={styles.entry}>
      <View style={styles.animal}>
        <Icon name={getAnimalTypeIcon(entry.animalTypeId)} size={22} />
        <Text variant="item" id={animalLabel.id}>
          {entry.visualId}
        </Text>
      </View>
      <View style={[styles.fields, largeText && styles.stacked]}>
        <DateField
          label={dateLabel}
          describedBy={animalLabel}
          value={entry.date}
          onChange={(date) => onChange({ ...entry, date })}
          style={!largeText && styles.day}
        />
        <NumericField
          ref={inputRef}
          label={valueLabel}
          describedBy={animalLabel}
          value={entry.value}
          onChange={(value) => onChange({ ...entry, value })}
          error={error}
          unit={unit}
          maxLength={15}
          returnKeyType={onNext ? 'next' : 'done'}
          submitBehavior={onNext ? 'submit' : 'blurAndSubmit'}
          onSubmitEditing={onNext}
          style={!largeText && styles.grow}
        />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  link: { flexDirection: 'row', alignItems: 'center', gap: spacing.s, marginTop: -spacing.m },
  grow: { flex: 1 },
  // Makes the date field wide enough for a date on one line.
  day: { flex: 1.3 },
  list: { flex: 1, marginTop: spacing.s },
  entry: { gap: spacing.m, paddingTop: spacing.m, paddingBottom: spacing.l },
  animal: { flexDirection: 'row', alignItems: 'center', gap: spacing.s },
  fields: { flexDirection: 'row', gap: spacing.s },
  stacked: { flexDirection: 'column' },
});
