import { useFormFields } from '@/components/fields/FormFields';
import { findSelectedName, type ListItemKey } from '@/components/fields/listItemIdsAndNames';
import { useSelectPropsWithAddButton } from '@/components/fields/useSelectPropsWithAddButton';
import { required } from '@/components/fields/validators';
import { addCurrentTimeOfDay } from '@/utils/dateArithmetic';
import { onlyLetterAlphabetsSpaces } from '@/utils/inputPatterns';
import { AppDefinedActivityScreen } from '../AppDefinedActivityScreen';
import { createDateField, notesField } from '../commonActivityFields';

export function DeadAnimal() {
  const causes = useSelectPropsWithAddButton('DeathCause', {
    add: 'ADD_DEATH_CAUSE',
    name: 'CAUSE_OF_DEATH',
    placeholder: 'PLACEHOLDER_ENTER_DEATH_CAUSE_NAME',
    taken: 'DEATH_CAUSE_ALREADY_EXISTS',
    minLength: 3,
    maxLength: 50,
    pattern: onlyLetterAlphabetsSpaces,
  });
  const form = useFormFields({
    defaultValues: { DEATH_DATE: new Date(), CAUSE_OF_DEATH: '' as ListItemKey, NOTES: '' },
  });
  return (
    <AppDefinedActivityScreen
      kind="deadAnimal"
      form={form}
      fields={[
        createDateField('DEATH_DATE'),
        {
          name: 'CAUSE_OF_DEATH',
          label: 'CAUSE_OF_DEATH',
          placeholder: 'SELECT_CAUSE_OF_DEATH',
          control: 'select',
          checks: [required],
          ...causes,
        },
        notesField,
      ]}
      activity={({ DEATH_DATE, CAUSE_OF_DEATH, NOTES }, animals) => ({
        animals,
        activityDate: addCurrentTimeOfDay(DEATH_DATE),
        movementDate: addCurrentTimeOfDay(DEATH_DATE),
        causeOfDeathId: String(CAUSE_OF_DEATH),
        causeOfDeath: findSelectedName(causes.options, CAUSE_OF_DEATH),
        notes: NOTES,
      })}
    />
  );
}
