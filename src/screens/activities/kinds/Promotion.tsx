import { useFormFields } from '@/components/fields/FormFields';
import { addCurrentTimeOfDay } from '@/utils/dateArithmetic';
import { AppDefinedActivityScreen } from '../AppDefinedActivityScreen';
import { createDateField, notesField } from '../commonActivityFields';

function Promotion({ kind }: { kind: 'promoteToBull' | 'promoteToCow' }) {
  const form = useFormFields({ defaultValues: { PROMOTION_DATE: new Date(), NOTES: '' } });
  return (
    <AppDefinedActivityScreen
      kind={kind}
      form={form}
      fields={[createDateField('PROMOTION_DATE'), notesField]}
      activity={({ PROMOTION_DATE, NOTES }, animals) => ({
        animals,
        activityDate: addCurrentTimeOfDay(PROMOTION_DATE),
        movementDate: addCurrentTimeOfDay(PROMOTION_DATE),
        notes: NOTES,
      })}
    />
  );
}

export const PromoteToBull = () => <Promotion kind="promoteToBull" />;
export const PromoteToCow = () => <Promotion kind="promoteToCow" />;
