import { useFields } from '@/components/fields/Fields';
import { useTranslate } from '@/localization/i18n';
import { useList, usePreference } from '@/store/hooks';
import { weightFieldValidation } from '@/utils/patterns';
import { ActivityScreen } from '../ActivityScreen';
import { notes } from '../commonFields';
import { type AnimalValuesForm, useAnimalValues, useAnimalValuesStart } from '../useAnimalValues';

interface Values extends AnimalValuesForm {
  NOTES: string;
}

/** How all kinds that weigh look alike. */
const weights = {
  relation: 'mean',
  placeholder: 'ENTER_WEIGHT',
  pattern: [weightFieldValidation, 'NO_LEADING_ZEROES'],
  maxLength: 15,
  title: 'CUSTOM_WEIGHT',
  texts: {
    ask: 'WANT_TO_CHANGE_INDIVIDUAL_WEIGHT',
    shared: 'WANT_TO_CHANGE_INDIVIDUAL_WEIGHT',
    changed: 'INDIVIDUAL_WEIGHT_UPDATE',
    missing: 'INDIVIDUAL_WEIGHT_MISSING',
  },
} as const;

const weighing = ({ DATE, ANIMALS, NOTES }: Values) => ({
  animals: ANIMALS.map(({ value, ...animal }) => ({ ...animal, weight: value })),
  activityDate: DATE,
  notes: NOTES,
});

export function WeightMeasurement() {
  const unit = usePreference('WeightUnit');
  const form = useFields<Values>({ start: { ...useAnimalValuesStart(), NOTES: '' }, eager: true });
  const figures = useAnimalValues(form, {
    ...weights,
    unit,
    date: 'MEASUREMENT_DATE',
    labels: ['CURRENT_WEIGHT', 'AVERAGE_WEIGHT'],
    info: ['CURRENT_WEIGHT_TOOLTIP', 'CURRENT_WEIGHT_TOOLTIP_BUTTON'],
  });
  return (
    <ActivityScreen
      kind="weightMeasurement"
      form={form}
      fields={[...figures, notes]}
      activity={weighing}
    />
  );
}

export function Yearling() {
  const unit = usePreference('WeightUnit');
  const form = useFields<Values>({ start: { ...useAnimalValuesStart(), NOTES: '' }, eager: true });
  const figures = useAnimalValues(form, {
    ...weights,
    unit,
    date: 'YEARLING_DATE',
    labels: ['YEARLING_WEIGHT', 'AVERAGE_YEARLING_WEIGHT'],
    info: ['YEARLING_WEIGHT_TOOLTIP', 'YEARLING_WEIGHT_TOOLTIP_BUTTON'],
    title: 'CUSTOM_WEIGHTS',
  });
  return (
    <ActivityScreen kind="yearling" form={form} fields={[...figures, notes]} activity={weighing} />
  );
}

export function Weaning() {
  const t = useTranslate();
  const unit = usePreference('WeightUnit');
  const scores = useList('UdderScore');
  const form = useFields<Values & { UDDER_SCORE: number }>({
    start: { ...useAnimalValuesStart(), UDDER_SCORE: 0, NOTES: '' },
    eager: true,
  });
  const figures = useAnimalValues(form, {
    ...weights,
    unit,
    date: 'WEANING_DATE',
    labels: ['WEANING_WEIGHT', 'AVERAGE_WEANING_WEIGHT'],
    info: ['WEANING_WEIGHT_TOOLTIP', 'WEANING_WEIGHT_TOOLTIP_BUTTON'],
  });
  return (
    <ActivityScreen
      kind="weaning"
      form={form}
      fields={[
        ...figures,
        {
          name: 'UDDER_SCORE',
          label: 'UDDER_SCORE',
          placeholder: 'SELECT_UDDER_SCORE',
          control: 'select',
          options: scores,
          info: { text: t('WEANING_TOOL_TIP'), button: t('WEANING_TOOL_TIP_BUTTON') },
        },
        notes,
      ]}
      activity={(values) => ({
        ...weighing(values),
        udderScoreId: values.UDDER_SCORE || undefined,
      })}
    />
  );
}
