import { useFields } from '@/components/fields/Fields';
import { withCurrentTime } from '@/utils/dates';
import { ActivityScreen } from '../ActivityScreen';
import { dateField, notesField } from '../commonFields';

function Promotion({ kind }: { kind: 'promoteToBull' | 'promoteToCow' }) {
  const form = useFields({ defaultValues: { PROMOTION_DATE: new Date(), NOTES: '' } });
  return (
    <ActivityScreen
      kind={kind}
      form={form}
      fields={[dateField('PROMOTION_DATE'), notesField]}
      activity={({ PROMOTION_DATE, NOTES }, animals) => ({
        animals,
        activityDate: withCurrentTime(PROMOTION_DATE),
        movementDate: withCurrentTime(PROMOTION_DATE),
        notes: NOTES,
      })}
    />
  );
}

export const PromoteToBull = () => <Promotion kind="promoteToBull" />;
export const PromoteToCow = () => <Promotion kind="promoteToCow" />;
