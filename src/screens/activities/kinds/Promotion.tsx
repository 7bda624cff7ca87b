import { useFields } from '@/components/fields/Fields';
import { atCurrentTime } from '@/utils/dates';
import { ActivityScreen } from '../ActivityScreen';
import { dateField, notes } from '../commonFields';

function Promotion({ kind }: { kind: 'promoteToBull' | 'promoteToCow' }) {
  const form = useFields({ start: { PROMOTION_DATE: new Date(), NOTES: '' } });
  return (
    <ActivityScreen
      kind={kind}
      form={form}
      fields={[dateField('PROMOTION_DATE'), notes]}
      activity={({ PROMOTION_DATE, NOTES }, animals) => ({
        animals,
        activityDate: atCurrentTime(PROMOTION_DATE),
        movementDate: atCurrentTime(PROMOTION_DATE),
        notes: NOTES,
      })}
    />
  );
}

export const PromoteToBull = () => <Promotion kind="promoteToBull" />;
export const PromoteToCow = () => <Promotion kind="promoteToCow" />;
