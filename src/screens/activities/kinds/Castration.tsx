import { useFormFields } from '@/components/fields/FormFields';
import { findSelectedName } from '@/components/fields/listItemIdsAndNames';
import { required } from '@/components/fields/validators';
import { useActiveWorkers, useChoiceList, useUser } from '@/store/ranchDataHooks';
import { addCurrentTimeOfDay } from '@/utils/dateArithmetic';
import { AppDefinedActivityScreen } from '../AppDefinedActivityScreen';
import { createDateField, notesField } from '../commonActivityFields';

export function Castration() {
  const user = useUser();
  const methods = useChoiceList('ActivityCastrationType');
  const workers = useActiveWorkers();
  const form = useFormFields({
    defaultValues: {
      CASTRATION_DATE: new Date(),
      CASTRATION_TYPE: 0,
      CASTRATED_BY: user.id,
      NOTES: '',
    },
  });
  return (
    <AppDefinedActivityScreen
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
