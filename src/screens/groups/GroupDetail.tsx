import { useEffect } from 'react';
import { type FieldDefinition, useFormFields } from '@/components/fields/FormFields';
import { ReadOnlyField } from '@/components/fields/ReadOnlyField';
import { useLocalData, useLocalDataVersion } from '@/components/hooks/useLocalData';
import { useReportTimeOnScreen } from '@/components/hooks/useReportTimeOnScreen';
import { Card } from '@/components/records/Card';
import { FactTable } from '@/components/records/FactTable';
import { RecordScreen } from '@/components/records/RecordScreen';
import { Text } from '@/components/Text';
import { OFFBOARDING_EVENT_INFO } from '@/constants/analyticsEventsOfSignedInUsers';
import { getAnimalsInGroup } from '@/core/animals/animalsByPastureOrGroup';
import { deleteGroup, updateCattleGroup } from '@/core/groups/groupList';
import { useTranslate } from '@/localization/i18n';
import { getOffBoarding, getOnBoarding } from '@/services/analytics/trackEvent';
import { useCattleGroups } from '@/store/ranchDataHooks';
import type { Animal } from '@/store/recordTypes';
import { useAppDispatch } from '@/store/store';
import { convertTimeFormat } from '@/utils/formatDurationsForAnalytics';
import { AnimalsOfPastureOrGroup } from '../AnimalsOfPastureOrGroup';
import { openRoute, useParams } from '../navigation';
import { createGroupNameField } from './groupNameField';
import { LinkToPastureOfAnimal } from './LinkToPastureOfAnimal';

interface Values {
  GROUP: string;
  /**
   * The read-only field with the number of animals. It needs an initial value, because the app
   * would otherwise think that the user has changed the form.
   */
  ANIMAL_COUNT: undefined;
}

/**
 * Counts the animals of a cattle group, without deleted ones. A group that contains animals can't
 * be deleted.
 */
const countNotDeleted = (animals: readonly Animal[]) =>
  animals.filter(({ isDeleted }) => !isDeleted).length;

/**
 * Screen of a cattle group with its animals. The group can be renamed, and deleted once it is
 * empty.
 */
export function GroupDetail() {
  const t = useTranslate();
  const dispatch = useAppDispatch();
  const { seletedGroup: group } = useParams('GroupDetail');
  const id = group.sv_id;
  const groups = useCattleGroups();
  const { data: animals = [], loading } = useLocalData(
    () => getAnimalsInGroup(id),
    id,
    useLocalDataVersion(),
  );
  const form = useFormFields<Values>({
    defaultValues: { GROUP: group.name, ANIMAL_COUNT: undefined },
  });
  const count: FieldDefinition<Values> = {
    name: 'ANIMAL_COUNT',
    label: 'ANIMALS',
    draw: ({ label }) => <ReadOnlyField label={label} text={String(countNotDeleted(animals))} />,
  };

  const refusal = async () => {
    const remaining = countNotDeleted(await getAnimalsInGroup(id));
    return remaining ? t('GROUP_DELETED_ERROR').replace('$', String(remaining)) : undefined;
  };

  return (
    <RecordScreen
      title={t('GROUP_DETAILS')}
      form={form}
      fields={[createGroupNameField(groups, form.wasSent, group), count]}
      hint={<EditHint />}
      save={{
        run({ GROUP }, since) {
          const { group_edit, group_edit_time } = OFFBOARDING_EVENT_INFO;
          getOffBoarding(group_edit);
          getOnBoarding(group_edit_time, convertTimeFormat(since, Date.now()));
          return dispatch(updateCattleGroup(id, GROUP));
        },
        successText: t('GROUP_UPDATE_MESSAGE'),
      }}
      remove={{
        title: t('DELETE_GROUP'),
        message: t('DELETE_PASTURE_MESSAGE'),
        findObstacle: refusal,
        run: () => dispatch(deleteGroup(id)),
        successText: t('GROUP_DELETED_MESSAGE'),
        alsoWhileEditing: true,
      }}
      loading={loading}
      list
    >
      <AnimalsOfPastureOrGroup
        animals={animals}
        links={(animal) => (animal.pasture ? <LinkToPastureOfAnimal animal={animal} /> : undefined)}
        onPress={(animal) => openRoute('AnimalDetails', { animalId: animal })}
        top={
          <Card>
            <FactTable facts={[{ label: t('GROUP_NAME'), value: group.name }]} />
          </Card>
        }
        emptyDescription={t('NO_ANIMALS_FOUND_IN_GROUP_DESCRIPTION')}
      />
    </RecordScreen>
  );
}

/**
 * Hint above the form for renaming a cattle group. Also reports to analytics how long the form was
 * open.
 */
function EditHint() {
  const t = useTranslate();
  useEffect(() => getOffBoarding(OFFBOARDING_EVENT_INFO.group_view), []);
  useReportTimeOnScreen(OFFBOARDING_EVENT_INFO.group_view_time);
  return <Text>{t('TAB_ON_A_FIELD_TO_ENTER_NEW_VALUE')}</Text>;
}
