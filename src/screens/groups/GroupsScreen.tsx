import { useEffect, useState } from 'react';
import { animalCountText } from '@/components/animals/animalCountText';
import { useLocalData, useLocalDataVersion } from '@/components/hooks/useLocalData';
import { useReportTimeOnScreen } from '@/components/hooks/useReportTimeOnScreen';
import { RecordListScreen } from '@/components/lists/RecordListScreen';
import { Chip } from '@/components/records/Chip';
import { Initials } from '@/components/records/Initials';
import { RecordListRow } from '@/components/records/RecordListRow';
import { OFFBOARDING_EVENT_INFO } from '@/constants/analyticsEventsOfSignedInUsers';
import { colors } from '@/constants/colors';
import { countAnimalsByGroup } from '@/core/animals/animalsByPastureOrGroup';
import { getCattleGroups } from '@/core/groups/groupList';
import { useTranslate } from '@/localization/i18n';
import { useCattleGroups } from '@/store/ranchDataHooks';
import type { CattleGroup } from '@/store/recordTypes';
import { useAppDispatch } from '@/store/store';
import { openRoute } from '../navigation';
import { AddGroupSheet } from './AddGroupSheet';

/** Lists the cattle groups of the ranch, each with its number of animals. */
export function GroupsScreen() {
  const t = useTranslate();
  const dispatch = useAppDispatch();
  const groups = useCattleGroups();
  const dataVersion = useLocalDataVersion();
  const { data: counts, ...read } = useLocalData(countAnimalsByGroup, 'groups', dataVersion);
  const [adding, setAdding] = useState(false);
  useReportTimeOnScreen(OFFBOARDING_EVENT_INFO.group_time);

  // biome-ignore lint/correctness/useExhaustiveDependencies: requests the groups again after each sync and visit.
  useEffect(() => {
    dispatch(getCattleGroups()).catch(console.log);
  }, [dispatch, dataVersion]);

  const row = (group: CattleGroup) => {
    const count = counts?.get(group.sv_id) ?? 0;
    return (
      <RecordListRow
        picture={<Initials name={group.name} />}
        title={group.name ?? ''}
        onPress={() => openRoute('GroupDetail', { seletedGroup: group })}
      >
        <Chip dot={count ? colors.active : colors.silverColor} text={animalCountText(t, count)} />
      </RecordListRow>
    );
  };

  return (
    <RecordListScreen
      of="GROUP"
      illustration="groups"
      // Lists the cattle groups only after their animals were counted. Otherwise, all groups would
      // seem empty at first.
      items={counts ? groups : []}
      nameOf={({ name }) => name}
      row={row}
      read={read}
      addLabel={t('ADD_NEW_GROUP')}
      onAdd={() => setAdding(true)}
    >
      <AddGroupSheet open={adding} onClose={() => setAdding(false)} />
    </RecordListScreen>
  );
}
