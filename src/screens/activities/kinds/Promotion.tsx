import { useFormFields } from '@/components/fields/FormFields';
import { setCurrentTimeOfDay } from '@/utils/dates';
import { ActivityScreen } from '../ActivityScreen';
import { createDateField, notesField } from '../commonFields';

function Promotion({ kind }: { kind: 'promoteToBull' | 'promoteToCow' }) {
  const form = useFormFields({ defaultValues: { PROMOTION_DATE: new Date(), NOTES: '' } });
  return (
    <ActivityScreen
      kind={kind}
      form={form}
      fields={[createDateField('PROMOTION_DATE'), notesField]}
      activity={({ PROMOTION_DATE, NOTES }, animals) => ({
        animals,
        activityDate: setCurrentTimeOfDay(PROMOTION_DATE),
        movementDate: setCurrentTimeOfDay(PROMOTION_DATE),
        notes: NOTES,
      })}
    />
  );
}

export const PromoteToBull = () => <Promotion kind="promoteToBull" />;
export const PromoteToCow = () => <Promotion kind="promoteToCow" />;
