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
  /** The weight or price of a single animal, or the one entered for all selected animals. */
  FIGURE: string;
  ANIMALS: AnimalValue[];
}

interface ValueFieldOptions {
  distribution: DistributionMode;
  unit: string;
  date: TranslationKey;
  /** Labels of the field for the weight or price: with one selected animal, and with several. */
  labels: readonly [one: TranslationKey, several: TranslationKey];
  placeholder: TranslationKey;
  /** Translation keys of the tooltip that explains the field for the weight or price. */
  info: readonly [text: TranslationKey, button: TranslationKey];
  pattern: readonly [RegExp, TranslationKey];
  maxLength: number;
  /** Title of the sheet for entering the weight or price of each animal. */
  title: TranslationKey;
  /**
   * Texts beside the button that opens the weight or price of each animal: `ask` if nothing was
   * entered, `shared` if all animals have the same, `changed` if some differ. `missing` is the
   * error message if an animal has none.
   */
  texts: Record<'ask' | 'shared' | 'changed' | 'missing', TranslationKey>;
}

/** Returns the initial form values for the fields of the date and the animals' weights or prices. */
export const useInitialAnimalValues = (): AnimalValuesForm => {
  const { selectedAnimals = [] } = useActivityParams();
  const now = new Date();
  return { DATE: now, FIGURE: '', ANIMALS: emptyAnimalValues(selectedAnimals, now) };
};

/**
 * Returns the form fields for the date and for the animals' weights or prices. Changing the value
 * for all animals replaces the values of the single animals.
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
      // Keeps the total price that the user entered while it is divided equally. Adding up the
      // animals' rounded prices could give another total.
      alsoSets: (entries: AnimalValue[], { FIGURE }) =>
        countIndividualValues(entries, divide(FIGURE, entries.length))
          ? { FIGURE: combine(entries) }
          : {},
      // If only one animal is selected, this field is hidden, but it still stores the animal's
      // weight or price.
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
