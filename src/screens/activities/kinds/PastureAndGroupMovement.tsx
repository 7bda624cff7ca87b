import { type FieldDefinition, useFormFields } from '@/components/fields/FormFields';
import { findSelectedName, type ListItem } from '@/components/fields/listItemIdsAndNames';
import { useSelectPropsWithAddButton } from '@/components/fields/useSelectPropsWithAddButton';
import { required } from '@/components/fields/validators';
import { OFFBOARDING_EVENT_INFO } from '@/constants/analyticsEventsOfSignedInUsers';
import type { AnimalReference } from '@/core/activities/mechanism/activityKindDefinition';
import { getFirstGroup } from '@/core/animals/animalTraits';
import { useTranslate } from '@/localization/i18n';
import type { TranslationKey } from '@/localization/translationKey';
import { getOffBoarding } from '@/services/analytics/trackEvent';
import { useActiveWorkers, useCattleGroups, usePastures, useUser } from '@/store/ranchDataHooks';
import type { Animal } from '@/store/recordTypes';
import { addCurrentTimeOfDay } from '@/utils/dateArithmetic';
import { useActivityParams } from '../../navigation';
import { AppDefinedActivityScreen } from '../AppDefinedActivityScreen';
import { createDateField, notesField } from '../commonActivityFields';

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

interface MovementOptions {
  places: (ListItem & { sv_id: number | null })[];
  /** Returns the pasture or group in which an animal is now. */
  currentPlace: (animal: Animal) => Place;
  placeholder: TranslationKey;
  emptyText: TranslationKey;
}

/**
 * Returns the form, its fields and a function that creates the activity, for moving animals to
 * another pasture or to another group.
 */
function useMovement({ places, currentPlace, placeholder, emptyText }: MovementOptions) {
  const t = useTranslate();
  const workers = useActiveWorkers();
  const { selectedAnimals = [] } = useActivityParams();
  const purposes = useSelectPropsWithAddButton('ActivityPurpose', {
    add: 'ADD_PURPOSE_OF_MOVEMENT',
    name: 'PURPOSE_NAME',
    placeholder: 'PLACEHOLDER_PURPOSE_OF_MOVEMENT',
    taken: 'PURPOSE_ALREADY_EXISTS',
    maxLength: 50,
  });
  const form = useFormFields<Values>({
    defaultValues: {
      MOVEMENT_DATE: new Date(),
      MOVEMENT_TO: 0,
      MOVEMENT_BY: useUser().id,
      PURPOSE: '',
      NOTES: '',
    },
  });
  const currentPlaceIds = new Set(selectedAnimals.map((animal) => currentPlace(animal).id));
  const fields: FieldDefinition<Values>[] = [
    createDateField('MOVEMENT_DATE'),
    {
      name: 'MOVEMENT_TO',
      label: 'MOVEMENT_TO',
      placeholder,
      control: 'select',
      // If all selected animals are in the same pasture or group, they can't be moved there again.
      options:
        currentPlaceIds.size === 1
          ? places.filter(({ sv_id }) => !currentPlaceIds.has(sv_id ?? 0))
          : places,
      empty: { message: t(emptyText) },
      checks: [
        required,
        // Another user can delete the selected pasture or group while the form is open.
        (id) => (findSelectedName(places, id) ? undefined : 'REQUIRED'),
      ],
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

  const toMovement = (values: Values, animals: AnimalReference[], rows: Animal[]) => ({
    animals: animals.map((animal, at) => {
      const { id, name } = currentPlace(rows[at] as Animal);
      return { ...animal, previousId: id || undefined, previousName: name };
    }),
    activityDate: addCurrentTimeOfDay(values.MOVEMENT_DATE),
    movementDate: addCurrentTimeOfDay(values.MOVEMENT_DATE),
    purposeId: String(values.PURPOSE),
    purposeName: findSelectedName(purposes.options, values.PURPOSE),
    contactId: values.MOVEMENT_BY,
    contactName: findSelectedName(workers, values.MOVEMENT_BY),
    notes: values.NOTES,
  });
  return { form, fields, toMovement };
}

export function PastureMovement() {
  const pastures = usePastures();
  const { form, fields, toMovement } = useMovement({
    places: pastures,
    currentPlace: ({ pastureId, pasture }) => ({ id: pastureId ?? 0, name: pasture ?? '' }),
    placeholder: 'SELECT_PASTURE',
    emptyText: 'NO_PASTURE_TO_MOVE',
  });
  return (
    <AppDefinedActivityScreen
      kind="pastureMovement"
      form={form}
      fields={fields}
      onCancel={() => getOffBoarding(OFFBOARDING_EVENT_INFO.pasture_cancel_activity)}
      activity={(values, animals, rows) => ({
        ...toMovement(values, animals, rows),
        pastureId: values.MOVEMENT_TO,
        pastureName: findSelectedName(pastures, values.MOVEMENT_TO),
      })}
    />
  );
}

export function GroupMovement() {
  const groups = useCattleGroups();
  const { form, fields, toMovement } = useMovement({
    places: groups,
    currentPlace: getFirstGroup,
    placeholder: 'SELECT_GROUP',
    emptyText: 'NO_GROUP_TO_MOVE',
  });
  return (
    <AppDefinedActivityScreen
      kind="groupMovement"
      form={form}
      fields={fields}
      activity={(values, animals, rows) => ({
        ...toMovement(values, animals, rows),
        groupId: values.MOVEMENT_TO,
        groupName: findSelectedName(groups, values.MOVEMENT_TO),
      })}
    />
  );
}
