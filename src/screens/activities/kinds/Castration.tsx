import { required } from '@/components/fields/checks';
import { useFields } from '@/components/fields/Fields';
import { nameIn } from '@/components/fields/listItem';
import { useList, useUser, useWorkers } from '@/store/hooks';
import { atCurrentTime } from '@/utils/dates';
import { ActivityScreen } from '../ActivityScreen';
import { doneOn, notes } from '../fields';

export function Castration() {
  const user = useUser();
  const methods = useList('ActivityCastrationType');
  const workers = useWorkers();
  const form = useFields({
    start: { CASTRATION_DATE: new Date(), CASTRATION_TYPE: 0, CASTRATED_BY: user.id, NOTES: '' },
  });
  return (
    <ActivityScreen
      kind="castration"
      form={form}
      fields={[
        doneOn('CASTRATION_DATE', 'CASTRATION_DATE_REQUIRED'),
        {
          name: 'CASTRATION_TYPE',
          label: 'CASTRATION_TYPE',
          placeholder: 'SELECT_CASTRATION_TYPE',
          control: 'select',
          options: methods,
          checks: [required],
        },
        {
          name: 'CASTRATED_BY',
          label: 'CASTRATED_BY',
          placeholder: 'SELECT_WORKER',
          control: 'select',
          options: workers,
        },
        notes,
      ]}
      activity={({ CASTRATION_DATE, CASTRATION_TYPE, CASTRATED_BY, NOTES }, animals) => ({
        animals,
        activityDate: atCurrentTime(CASTRATION_DATE),
        movementDate: atCurrentTime(CASTRATION_DATE),
        activityCastrationTypeId: CASTRATION_TYPE,
        activityCastrationType: nameIn(methods, CASTRATION_TYPE),
        contactId: CASTRATED_BY,
        contactName: nameIn(workers, CASTRATED_BY),
        notes: NOTES,
      })}
    />
  );
}
