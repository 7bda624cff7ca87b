import { useFields } from '@/components/fields/Fields';
import { type ListKey, selectedName } from '@/components/fields/listItem';
import { useEditableList } from '@/components/fields/useEditableList';
import { required } from '@/components/fields/validators';
import { atCurrentTime } from '@/utils/dates';
import { onlyLetterAlphabetsSpaces } from '@/utils/patterns';
import { ActivityScreen } from '../ActivityScreen';
import { dateField, notes } from '../commonFields';

export function DeadAnimal() {
  const causes = useEditableList('DeathCause', {
    add: 'ADD_DEATH_CAUSE',
    name: 'CAUSE_OF_DEATH',
    placeholder: 'PLACEHOLDER_ENTER_DEATH_CAUSE_NAME',
    taken: 'DEATH_CAUSE_ALREADY_EXISTS',
    minLength: 3,
    maxLength: 50,
    pattern: onlyLetterAlphabetsSpaces,
  });
  const form = useFields({
    start: { DEATH_DATE: new Date(), CAUSE_OF_DEATH: '' as ListKey, NOTES: '' },
  });
  return (
    <ActivityScreen
      kind="deadAnimal"
      form={form}
      fields={[
        dateField('DEATH_DATE'),
        {
          name: 'CAUSE_OF_DEATH',
          label: 'CAUSE_OF_DEATH',
          placeholder: 'SELECT_CAUSE_OF_DEATH',
          control: 'select',
          checks: [required],
          ...causes,
        },
        notes,
      ]}
      activity={({ DEATH_DATE, CAUSE_OF_DEATH, NOTES }, animals) => ({
        animals,
        activityDate: atCurrentTime(DEATH_DATE),
        movementDate: atCurrentTime(DEATH_DATE),
        causeOfDeathId: String(CAUSE_OF_DEATH),
        causeOfDeath: selectedName(causes.options, CAUSE_OF_DEATH),
        notes: NOTES,
      })}
    />
  );
}
