import { useWatch } from 'react-hook-form';
import type { Field, FieldsForm } from '@/components/fields/Fields';
import {
  findValidationError,
  isReadableAmount,
  matchesPattern,
  required,
  type Validator,
} from '@/components/fields/validators';
import { useTranslate } from '@/localization/i18n';
import type { TranslationKey } from '@/localization/translationKey';
import { useActivityParams } from '../navigation';
import { amountPerAnimalText } from './amountPerAnimalText';
import {
  type AnimalValue,
  countIndividualValues,
  type DistributionMode,
  distributionModes,
  emptyAnimalValues,
  tagsWithoutValue,
} from './animalValues';
import { EditAnimalValues } from './EditAnimalValues';

/** Form values of an activity that records a weight or price for each animal. */
export interface AnimalValuesForm {
  DATE: Date;
  /** The value of a single animal, or the common value of several animals. */
  FIGURE: string;
  ANIMALS: AnimalValue[];
}

interface ValueFieldOptions {
  distribution: DistributionMode;
  unit: string;
  date: TranslationKey;
  /** Labels of the common value, for one animal and for several. */
  labels: readonly [one: TranslationKey, several: TranslationKey];
  placeholder: TranslationKey;
  /** Translation keys of the value's tooltip. */
  info: readonly [text: TranslationKey, button: TranslationKey];
  pattern: readonly [RegExp, TranslationKey];
  maxLength: number;
  /** Title of the sheet with the values of single animals. */
  title: TranslationKey;
  /**
   * Texts beside the button "Edit": without a common value, while all animals share it, and once
   * some values differ. `missing` is an error message.
   */
  texts: Record<'ask' | 'shared' | 'changed' | 'missing', TranslationKey>;
}

/** Returns the initial form values for `useAnimalValueFields`. */
export const useInitialAnimalValues = (): AnimalValuesForm => {
  const { selectedAnimals = [] } = useActivityParams();
  const now = new Date();
  return { DATE: now, FIGURE: '', ANIMALS: emptyAnimalValues(selectedAnimals, now) };
};

/**
 * Returns the form fields for the date, the common value and the values of single animals. Changing
 * the common value replaces all single values.
 */
export function useAnimalValueFields<Values extends AnimalValuesForm>(
  form: FieldsForm<Values>,
  { distribution, unit, labels, info, pattern, texts, title, ...options }: ValueFieldOptions,
): Field<Values>[] {
  const t = useTranslate();
  const { selectedAnimals = [] } = useActivityParams();
  const several = selectedAnimals.length > 1;
  const { divide, combine } = distributionModes[distribution];
  const entered = useWatch({ control: form.control, name: 'FIGURE' as never }) as unknown as string;
  const matchesFormat = matchesPattern(...pattern);
  const checks = [isReadableAmount, matchesFormat];
  const label = labels[several ? 1 : 0];

  const hasAllValues: Validator = (_, { ANIMALS }) =>
    (ANIMALS as AnimalValue[]).some(({ value }) => value === '') ? texts.missing : undefined;

  const fields: Field<AnimalValuesForm>[] = [
    {
      name: 'DATE',
      label: options.date,
      control: 'date',
      checks: [required],
      alsoSets: (date: Date, { ANIMALS }) => ({
        ANIMALS: ANIMALS.map((entry) => ({ ...entry, date })),
      }),
    },
    {
      name: 'FIGURE',
      label,
      placeholder: options.placeholder,
      control: 'amount',
      unit,
      maxLength: options.maxLength,
      info: { text: t(info[0]), button: t(info[1]) },
      checks: [required, matchesFormat],
      alsoSets(figure: string, { ANIMALS }) {
        const values = divide(figure, ANIMALS.length);
        return { ANIMALS: ANIMALS.map((entry, at) => ({ ...entry, value: values[at] ?? '' })) };
      },
    },
    {
      name: 'ANIMALS',
      label: title,
      checks: [hasAllValues],
      // Keeps the entered total while all animals have equal shares, because the sum of rounded
      // shares may differ from it.
      alsoSets: (entries: AnimalValue[], { FIGURE }) =>
        countIndividualValues(entries, divide(FIGURE, entries.length))
          ? { FIGURE: combine(entries) }
          : {},
      // For a single animal, this field is not shown, but still stores the animal's value.
      draw({ value, onChange, error, ref }) {
        if (!several) return null;
        const entries = value as AnimalValue[];
        const individualCount =
          entered && countIndividualValues(entries, divide(entered, entries.length));
        const isValid = Boolean(entered) && !findValidationError(checks, entered, {});
        return (
          <EditAnimalValues
            entries={entries}
            onChange={onChange}
            shareText={
              distribution === 'total' && isValid && !individualCount
                ? amountPerAnimalText(t, { total: entered, count: entries.length, unit })
                : undefined
            }
            text={
              individualCount
                ? t(texts.changed).replace('$', String(individualCount))
                : t(entered ? texts.shared : texts.ask)
            }
            error={error && `${error} ${tagsWithoutValue(entries)}`}
            disabled={!isValid}
            title={t(title)}
            unit={unit}
            dateLabel={t(options.date)}
            valueLabel={t(labels[0])}
            checks={checks}
            ref={ref}
          />
        );
      },
    },
  ];
  return fields as unknown as Field<Values>[];
}
