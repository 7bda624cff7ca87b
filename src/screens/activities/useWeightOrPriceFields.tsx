import { useWatch } from 'react-hook-form';
import type { FieldDefinition, FormFieldsState } from '@/components/fields/FormFields';
import {
  findValidationError,
  matchesPattern,
  rejectInvalidAmount,
  required,
  type Validator,
} from '@/components/fields/validators';
import { useTranslate } from '@/localization/i18n';
import type { TranslationKey } from '@/localization/translationKey';
import { useActivityParams } from '../navigation';
import { getAmountPerAnimalText } from './amountPerAnimalText';
import { EditWeightsOrPricesButton } from './EditWeightsOrPricesButton';
import {
  type AnimalWeightOrPrice,
  countIndividualWeightsOrPrices,
  createEmptyWeightsOrPrices,
  findTagsWithoutWeightOrPrice,
  perAnimalConversions,
  type WeightOrPriceCalculation,
} from './weightOrPricePerAnimal';

/** Form values of an activity that records a weight or price for each animal. */
export interface WeightOrPriceFormValues {
  DATE: Date;
  /**
   * The weight or price of the selected animal. If several animals are selected, their average
   * weight or their total price.
   */
  FIGURE: string;
  ANIMALS: AnimalWeightOrPrice[];
}

interface ValueFieldOptions {
  distribution: WeightOrPriceCalculation;
  unit: string;
  date: TranslationKey;
  /**
   * Two labels for the field with the weight or price: the first is shown if one animal is
   * selected, the second if several are selected.
   */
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

/**
 * Returns the initial form values for the fields of the date and the animals' weights or prices.
 */
export const useInitialWeightsOrPrices = (): WeightOrPriceFormValues => {
  const { selectedAnimals = [] } = useActivityParams();
  const now = new Date();
  return { DATE: now, FIGURE: '', ANIMALS: createEmptyWeightsOrPrices(selectedAnimals, now) };
};

/**
 * Returns the form fields for the date and for the animals' weights or prices. Changing the value
 * for all animals replaces the values of the single animals.
 */
export function useWeightOrPriceFields<Values extends WeightOrPriceFormValues>(
  form: FormFieldsState<Values>,
  { distribution, unit, labels, info, pattern, texts, title, ...options }: ValueFieldOptions,
): FieldDefinition<Values>[] {
  const t = useTranslate();
  const { selectedAnimals = [] } = useActivityParams();
  const several = selectedAnimals.length > 1;
  const { divide, combine } = perAnimalConversions[distribution];
  const entered = useWatch({ control: form.control, name: 'FIGURE' as never }) as unknown as string;
  const matchesFormat = matchesPattern(...pattern);
  const checks = [rejectInvalidAmount, matchesFormat];
  const label = labels[several ? 1 : 0];

  const hasAllValues: Validator = (_, { ANIMALS }) =>
    (ANIMALS as AnimalWeightOrPrice[]).some(({ value }) => value === '')
      ? texts.missing
      : undefined;

  const fields: FieldDefinition<WeightOrPriceFormValues>[] = [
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
      // As long as all animals have equal shares, keeps the total price that the user has entered,
      // because the sum of the rounded shares could differ from it.
      alsoSets: (entries: AnimalWeightOrPrice[], { FIGURE }) =>
        countIndividualWeightsOrPrices(entries, divide(FIGURE, entries.length))
          ? { FIGURE: combine(entries) }
          : {},
      // If only one animal is selected, this field is hidden, but it still stores the animal's
      // weight or price.
      draw({ value, onChange, error, ref }) {
        if (!several) return null;
        const entries = value as AnimalWeightOrPrice[];
        const individualCount =
          entered && countIndividualWeightsOrPrices(entries, divide(entered, entries.length));
        const isValid = Boolean(entered) && !findValidationError(checks, entered, {});
        return (
          <EditWeightsOrPricesButton
            entries={entries}
            onChange={onChange}
            shareText={
              distribution === 'total' && isValid && !individualCount
                ? getAmountPerAnimalText(t, { entered, count: entries.length, unit })
                : undefined
            }
            text={
              individualCount
                ? t(texts.changed).replace('$', String(individualCount))
                : t(entered ? texts.shared : texts.ask)
            }
            error={error && `${error} ${findTagsWithoutWeightOrPrice(entries)}`}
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
  return fields as unknown as FieldDefinition<Values>[];
}
