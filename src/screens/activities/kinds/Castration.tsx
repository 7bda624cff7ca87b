import { useFormFields } from '@/components/fields/FormFields';
import { findSelectedName } from '@/components/fields/selectionListItem';
import { required } from '@/components/fields/validators';
import { useChoiceList, useUser, useWorkers } from '@/store/ranchDataHooks';
import { addCurrentTimeOfDay } from '@/utils/dates';
import { createDateField, notesField } from '../commonActivityFields';
import { RecordActivityScreen } from '../RecordActivityScreen';

export function Castration() {
  const user = useUser();
  const methods = useChoiceList('ActivityCastrationType');
  const workers = useWorkers();
  const form = useFormFields({
    defaultValues: {
      CASTRATION_DATE: new Date(),
      CASTRATION_TYPE: 0,
      CASTRATED_BY: user.id,
      NOTES: '',
    },
  });
  return (
    <RecordActivityScreen
      kind="castration"
      form={form}
      fields={[
        createDateField('CASTRATION_DATE', 'CASTRATION_DATE_REQUIRED'),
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
        notesField,
      ]}
      activity={({ CASTRATION_DATE, CASTRATION_TYPE, CASTRATED_BY, NOTES }, animals) => ({
        animals,
        activityDate: addCurrentTimeOfDay(CASTRATION_DATE),
        movementDate: addCurrentTimeOfDay(CASTRATION_DATE),
        activityCastrationTypeId: CASTRATION_TYPE,
        activityCastrationType: findSelectedName(methods, CASTRATION_TYPE),
        contactId: CASTRATED_BY,
        contactName: findSelectedName(workers, CASTRATED_BY),
        notes: NOTES,
      })}
    />
  );
}
