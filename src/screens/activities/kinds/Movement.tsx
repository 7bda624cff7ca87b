import { type Field, useFields } from '@/components/fields/Fields';
import { type ListItem, selectedName } from '@/components/fields/listItem';
import { useExtendableList } from '@/components/fields/useExtendableList';
import { required } from '@/components/fields/validators';
import { OFFBOARDING_EVENT_INFO } from '@/constants/analyticsEvents';
import type { AnimalReference } from '@/core/activities/mechanism/definition';
import { firstGroupOf } from '@/core/animals/animalTraits';
import { useTranslate } from '@/localization/i18n';
import type { TranslationKey } from '@/localization/translationKey';
import { getOffBoarding } from '@/services/analytics/events';
import { useGroups, usePastures, useUser, useWorkers } from '@/store/hooks';
import type { Animal } from '@/store/rows';
import { withCurrentTime } from '@/utils/dates';
import { useActivityParams } from '../../navigation';
import { ActivityScreen } from '../ActivityScreen';
import { dateField, notesField } from '../commonFields';

interface Values {
  MOVEMENT_DATE: Date;
  MOVEMENT_TO: number;
  MOVEMENT_BY: number;
  PURPOSE: string | number;
  NOTES: string;
}

interface Place {
  id: number;
  name: string;
}

interface Move {
  places: (ListItem & { sv_id: number | null })[];
  /** Where an animal is now. */
  from: (animal: Animal) => Place;
  placeholder: TranslationKey;
  nowhere: TranslationKey;
}

/** What moving to another pasture and to another group have in common. */
function useMovement({ places, from, placeholder, nowhere }: Move) {
  const t = useTranslate();
  const workers = useWorkers();
  const { selectedAnimals = [] } = useActivityParams();
  const purposes = useExtendableList('ActivityPurpose', {
    add: 'ADD_PURPOSE_OF_MOVEMENT',
    name: 'PURPOSE_NAME',
    placeholder: 'PLACEHOLDER_PURPOSE_OF_MOVEMENT',
    taken: 'PURPOSE_ALREADY_EXISTS',
    maxLength: 50,
  });
  const form = useFields<Values>({
    defaultValues: {
      MOVEMENT_DATE: new Date(),
      MOVEMENT_TO: 0,
      MOVEMENT_BY: useUser().id,
      PURPOSE: '',
      NOTES: '',
    },
  });
  const present = new Set(selectedAnimals.map((animal) => from(animal).id));
  const fields: Field<Values>[] = [
    dateField('MOVEMENT_DATE'),
    {
      name: 'MOVEMENT_TO',
      label: 'MOVEMENT_TO',
      placeholder,
      control: 'select',
      // Nobody moves to where all of them are already.
      options: present.size === 1 ? places.filter(({ sv_id }) => !present.has(sv_id ?? 0)) : places,
      empty: { message: t(nowhere) },
      checks: [required],
    },
    {
      name: 'MOVEMENT_BY',
      label: 'MOVEMENT_BY',
      placeholder: 'SELECT_WORKER',
      control: 'select',
      options: workers,
    },
    {
      name: 'PURPOSE',
      label: 'PURPOSE_OF_MOVEMENT',
      placeholder: 'SELECT_PURPOSE',
      control: 'select',
      ...purposes,
    },
    notesField,
  ];

  const movement = (values: Values, animals: AnimalReference[], rows: Animal[]) => ({
    animals: animals.map((animal, at) => {
      const { id, name } = from(rows[at] as Animal);
      return { ...animal, previousId: id || undefined, previousName: name };
    }),
    activityDate: withCurrentTime(values.MOVEMENT_DATE),
    movementDate: withCurrentTime(values.MOVEMENT_DATE),
    purposeId: String(values.PURPOSE),
    purposeName: selectedName(purposes.options, values.PURPOSE),
    contactId: values.MOVEMENT_BY,
    contactName: selectedName(workers, values.MOVEMENT_BY),
    notes: values.NOTES,
  });
  return { form, fields, movement };
}

export function PastureMovement() {
  const pastures = usePastures();
  const { form, fields, movement } = useMovement({
    places: pastures,
    from: ({ pastureId, pasture }) => ({ id: pastureId ?? 0, name: pasture ?? '' }),
    placeholder: 'SELECT_PASTURE',
    nowhere: 'NO_PASTURE_TO_MOVE',
  });
  return (
    <ActivityScreen
      kind="pastureMovement"
      form={form}
      fields={fields}
      onCancel={() => getOffBoarding(OFFBOARDING_EVENT_INFO.pasture_cancel_activity)}
      activity={(values, animals, rows) => ({
        ...movement(values, animals, rows),
        pastureId: values.MOVEMENT_TO,
        pastureName: selectedName(pastures, values.MOVEMENT_TO),
      })}
    />
  );
}

export function GroupMovement() {
  const groups = useGroups();
  const { form, fields, movement } = useMovement({
    places: groups,
    from: firstGroupOf,
    placeholder: 'SELECT_GROUP',
    nowhere: 'NO_GROUP_TO_MOVE',
  });
  return (
    <ActivityScreen
      kind="groupMovement"
      form={form}
      fields={fields}
      activity={(values, animals, rows) => ({
        ...movement(values, animals, rows),
        groupId: values.MOVEMENT_TO,
        groupName: selectedName(groups, values.MOVEMENT_TO),
      })}
    />
  );
}
