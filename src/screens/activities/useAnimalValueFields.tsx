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

/** What the form of such an activity holds. */
export interface AnimalValuesForm {
  DATE: Date;
  /** For one animal, or for all together. */
  FIGURE: string;
  ANIMALS: AnimalValue[];
}

interface Look {
  distribution: DistributionMode;
  unit: string;
  date: TranslationKey;
  /** The label for one animal and for several. */
  labels: readonly [one: TranslationKey, several: TranslationKey];
  placeholder: TranslationKey;
  /** Explains the figure; its button's key ends in _BUTTON. */
  info: readonly [text: TranslationKey, button: TranslationKey];
  pattern: readonly [RegExp, TranslationKey];
  maxLength: number;
  /** Heads the sheet of single animals. */
  title: TranslationKey;
  /** Beside "Edit": before a figure is typed, while all animals share it, and once some differ. */
  texts: Record<'ask' | 'shared' | 'changed' | 'missing', TranslationKey>;
}

/** The start of a form with a figure for each animal: `useFields({ start: { ...useFiguresStart(), NOTES: '' } })` */
export const useInitialAnimalValues = (): AnimalValuesForm => {
  const { selectedAnimals = [] } = useActivityParams();
  const now = new Date();
  return { DATE: now, FIGURE: '', ANIMALS: emptyAnimalValues(selectedAnimals, now) };
};

/**
 * The day, the figure for all, and the way to the figures of single animals. What is typed for all
 * replaces what single ones had.
 */
export function useAnimalValueFields<Values extends AnimalValuesForm>(
  form: FieldsForm<Values>,
  { distribution: relation, unit, labels, info, pattern, texts, title, ...look }: Look,
): Field<Values>[] {
  const t = useTranslate();
  const { selectedAnimals = [] } = useActivityParams();
  const several = selectedAnimals.length > 1;
  const { shares, together } = distributionModes[relation];
  const typed = useWatch({ control: form.control, name: 'FIGURE' as never }) as unknown as string;
  const isFigure = matchesPattern(...pattern);
  const checks = [isReadableAmount, isFigure];
  const label = labels[several ? 1 : 0];

  const isWhole: Validator = (_, { ANIMALS }) =>
    (ANIMALS as AnimalValue[]).some(({ value }) => value === '') ? texts.missing : undefined;

  const rows: Field<AnimalValuesForm>[] = [
    {
      name: 'DATE',
      label: look.date,
      control: 'date',
      checks: [required],
      alsoSets: (date: Date, { ANIMALS }) => ({
        ANIMALS: ANIMALS.map((one) => ({ ...one, date })),
      }),
    },
    {
      name: 'FIGURE',
      label,
      placeholder: look.placeholder,
      control: 'amount',
      unit,
      maxLength: look.maxLength,
      info: { text: t(info[0]), button: t(info[1]) },
      checks: [required, isFigure],
      alsoSets(figure: string, { ANIMALS }) {
        const values = shares(figure, ANIMALS.length);
        return { ANIMALS: ANIMALS.map((one, at) => ({ ...one, value: values[at] ?? '' })) };
      },
    },
    {
      name: 'ANIMALS',
      label: title,
      checks: [isWhole],
      // Equal shares may lack a part of a cent, and then what was typed stands.
      alsoSets: (entries: AnimalValue[], { FIGURE }) =>
        countIndividualValues(entries, shares(FIGURE, entries.length))
          ? { FIGURE: together(entries) }
          : {},
      // Of a single animal there is nothing more to say, but its figure stands here, too.
      draw({ value, onChange, error, ref }) {
        if (!several) return null;
        const entries = value as AnimalValue[];
        const differing = typed && countIndividualValues(entries, shares(typed, entries.length));
        const isReady = Boolean(typed) && !findValidationError(checks, typed, {});
        return (
          <EditAnimalValues
            entries={entries}
            onChange={onChange}
            share={
              relation === 'total' && isReady && !differing
                ? amountPerAnimalText(t, { total: typed, count: entries.length, unit })
                : undefined
            }
            text={
              differing
                ? t(texts.changed).replace('$', String(differing))
                : t(typed ? texts.shared : texts.ask)
            }
            error={error && `${error} ${tagsWithoutValue(entries)}`}
            disabled={!isReady}
            title={t(title)}
            unit={unit}
            day={t(look.date)}
            figure={t(labels[0])}
            checks={checks}
            ref={ref}
          />
        );
      },
    },
  ];
  return rows as unknown as Field<Values>[];
}
