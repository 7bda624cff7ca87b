import { useFormFields } from '@/components/fields/FormFields';
import { useTranslate } from '@/localization/i18n';
import { useChoiceList, usePreference } from '@/store/ranchDataHooks';
import { weightFieldValidation } from '@/utils/inputPatterns';
import { AppDefinedActivityScreen } from '../AppDefinedActivityScreen';
import { notesField } from '../commonActivityFields';
import {
  useInitialWeightsOrPrices,
  useWeightOrPriceFields,
  type WeightOrPriceFormValues,
} from '../useWeightOrPriceFields';

interface Values extends WeightOrPriceFormValues {
  NOTES: string;
}

/** Form options that all activities with weights share, such as weaning. */
const weightFieldOptions = {
  distribution: 'mean',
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

const toWeighing = ({ DATE, ANIMALS, NOTES }: Values) => ({
  animals: ANIMALS.map(({ value, ...animal }) => ({ ...animal, weight: value })),
  activityDate: DATE,
  notes: NOTES,
});

export function WeightMeasurement() {
  const unit = usePreference('WeightUnit');
  const form = useFormFields<Values>({
    defaultValues: { ...useInitialWeightsOrPrices(), NOTES: '' },
    validateOnChange: true,
  });
  const valueFields = useWeightOrPriceFields(form, {
    ...weightFieldOptions,
    unit,
    date: 'MEASUREMENT_DATE',
    labels: ['CURRENT_WEIGHT', 'AVERAGE_WEIGHT'],
    info: ['CURRENT_WEIGHT_TOOLTIP', 'CURRENT_WEIGHT_TOOLTIP_BUTTON'],
  });
  return (
    <AppDefinedActivityScreen
      kind="weightMeasurement"
      form={form}
      fields={[...valueFields, notesField]}
      activity={toWeighing}
    />
  );
}

export function Yearling() {
  const unit = usePreference('WeightUnit');
  const form = useFormFields<Values>({
    defaultValues: { ...useInitialWeightsOrPrices(), NOTES: '' },
    validateOnChange: true,
  });
  const valueFields = useWeightOrPriceFields(form, {
    ...weightFieldOptions,
    unit,
    date: 'YEARLING_DATE',
    labels: ['YEARLING_WEIGHT', 'AVERAGE_YEARLING_WEIGHT'],
    info: ['YEARLING_WEIGHT_TOOLTIP', 'YEARLING_WEIGHT_TOOLTIP_BUTTON'],
    title: 'CUSTOM_WEIGHTS',
  });
  return (
    <AppDefinedActivityScreen
      kind="yearling"
      form={form}
      fields={[...valueFields, notesField]}
      activity={toWeighing}
    />
  );
}

export function Weaning() {
  const t = useTranslate();
  const unit = usePreference('WeightUnit');
  const scores = useChoiceList('UdderScore');
  const form = useFormFields<Values & { UDDER_SCORE: number }>({
    defaultValues: { ...useInitialWeightsOrPrices(), UDDER_SCORE: 0, NOTES: '' },
    validateOnChange: true,
  });
  const valueFields = useWeightOrPriceFields(form, {
    ...weightFieldOptions,
    unit,
    date: 'WEANING_DATE',
    labels: ['WEANING_WEIGHT', 'AVERAGE_WEANING_WEIGHT'],
    info: ['WEANING_WEIGHT_TOOLTIP', 'WEANING_WEIGHT_TOOLTIP_BUTTON'],
  });
  return (
    <AppDefinedActivityScreen
      kind="weaning"
      form={form}
      fields={[
        ...valueFields,
        {
          name: 'UDDER_SCORE',
          label: 'UDDER_SCORE',
          placeholder: 'SELECT_UDDER_SCORE',
          control: 'select',
          options: scores,
          info: { text: t('WEANING_TOOL_TIP'), button: t('WEANING_TOOL_TIP_BUTTON') },
        },
        notesField,
      ]}
      activity={(values) => ({
        ...toWeighing(values),
        udderScoreId: values.UDDER_SCORE || undefined,
      })}
    />
  );
}
