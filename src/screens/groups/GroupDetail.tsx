import { AnimalCard } from '@/components/animals/AnimalCard';
import { useFields } from '@/components/fields/Fields';
import { useFresh } from '@/components/hooks/useFresh';
import { useRead } from '@/components/hooks/useRead';
import { RecordList } from '@/components/lists/RecordList';
import { Card } from '@/components/records/Card';
import { Facts } from '@/components/records/Facts';
import { RecordScreen } from '@/components/records/RecordScreen';
import { Text } from '@/components/Text';
import { animalsInGroup } from '@/core/animals/whereabouts';
import { deleteGroup, updateCattleGroup } from '@/core/groups/actions';
import { useTranslate } from '@/localization/i18n';
import { useGroups } from '@/store/hooks';
import { useAppDispatch } from '@/store/store';
import { openRoute, useParams } from '../navigation';
import { groupName } from './groupName';

/** A cattle group with its animals; it can be renamed, and deleted once nobody is in it. */
export function GroupDetail() {
  const t = useTranslate();
  const dispatch = useAppDispatch();
  const { seletedGroup: group } = useParams('GroupDetail');
  const id = group?.sv_id ?? 0;
  const groups = useGroups();
  const { data: animals = [], loading } = useRead(() => animalsInGroup(id), id, useFresh());
  const form = useFields({ start: { GROUP: group?.name ?? '' } });

  const refusal = async () => {
    const present = (await animalsInGroup(id)).filter(({ isDeleted }) => !isDeleted).length;
    return present ? t('GROUP_DELETED_ERROR').replace('$', String(present)) : undefined;
  };

  return (
    <RecordScreen
      title={t('GROUP_DETAILS')}
      form={form}
      fields={[groupName(groups, group)]}
      hint={<Text>{t('TAB_ON_A_FIELD_TO_ENTER_NEW_VALUE')}</Text>}
      save={{
        run: ({ GROUP }) => dispatch(updateCattleGroup(id, GROUP)),
        done: t('GROUP_UPDATE_MESSAGE'),
      }}
      remove={{
        title: t('DELETE_GROUP'),
        message: t('DELETE_PASTURE_MESSAGE'),
        refusal,
        run: () => dispatch(deleteGroup(id)),
        done: t('GROUP_DELETED_MESSAGE'),
        whileEditing: true,
      }}
      loading={loading}
      list
    >
      <RecordList
        cards
        items={animals}
        row={(animal) => (
          <AnimalCard
            animal={animal}
            onPress={() => openRoute('AnimalDetails', { animalId: animal })}
          />
        )}
        top={
          <>
            <Card>
              <Facts facts={[{ label: t('GROUP_NAME'), value: group?.name }]} />
            </Card>
            <Text variant="title" role="heading">
              {`${animals.length} ${t(animals.length === 1 ? 'ANIMAL' : 'ANIMALS')}`}
            </Text>
          </>
        }
        empty={{
          scene: 'animals',
          message: t('NO_ANIMALS_FOUND'),
          description: t('NO_ANIMALS_FOUND_IN_GROUP_DESCRIPTION'),
        }}
      />
    </RecordScreen>
  );
}
