import { useNavigation } from '@react-navigation/native';
import { useEffect, useState } from 'react';
import { animalCount } from '@/components/animals/animalCount';
import { FloatingButton } from '@/components/FloatingButton';
import { Header } from '@/components/Header';
import { useFresh } from '@/components/hooks/useFresh';
import { useRead } from '@/components/hooks/useRead';
import { useTimeOnScreen } from '@/components/hooks/useTimeOnScreen';
import { RecordList, useSearch } from '@/components/lists/RecordList';
import { Chip } from '@/components/records/Chip';
import { Initials } from '@/components/records/Initials';
import { Row } from '@/components/records/Row';
import { Screen } from '@/components/Screen';
import { colors } from '@/constants/colors';
import { OFFBOARDING_EVENT_INFO } from '@/constants/events';
import { countByGroup } from '@/core/animals/whereabouts';
import { getCattleGroups } from '@/core/groups/actions';
import { useTranslate } from '@/localization/i18n';
import { useGroups, useOnline } from '@/store/hooks';
import type { CattleGroup } from '@/store/rows';
import { useAppDispatch } from '@/store/store';
import { openRoute } from '../navigation';
import { AddGroupSheet } from './AddGroupSheet';

/** The cattle groups of the ranch, each with the number of its animals. */
export function GroupsScreen() {
  const t = useTranslate();
  const dispatch = useAppDispatch();
  const navigation = useNavigation();
  const online = useOnline();
  const groups = useGroups();
  const fresh = useFresh();
  const { search, found } = useSearch(groups, ({ name }) => name);
  const { data: counts, loading } = useRead(countByGroup, 'groups', fresh);
  const [adding, setAdding] = useState(false);
  useTimeOnScreen(OFFBOARDING_EVENT_INFO.group_time);

  // biome-ignore lint/correctness/useExhaustiveDependencies: asked for anew with each visit.
  useEffect(() => {
    dispatch(getCattleGroups()).catch(console.log);
  }, [dispatch, fresh]);

  const row = (group: CattleGroup) => {
    const count = counts?.get(group.sv_id) ?? 0;
    return (
      <Row
        picture={<Initials name={group.name} />}
        title={group.name ?? ''}
        onPress={() => openRoute('GroupDetail', { seletedGroup: group })}
      >
        <Chip dot={count ? colors.active : colors.silverColor} text={animalCount(t, count)} />
      </Row>
    );
  };

  return (
    <Screen
      scroll={false}
      header={
        <Header
          title={found.length > 0 ? `${t('GROUPS')} (${found.length})` : t('GROUP')}
          onBack={navigation.goBack}
        />
      }
    >
      <RecordList
        items={found}
        row={row}
        search={{ ...search, placeholder: t('SEARCH_GROUP') }}
        loading={loading}
        empty={{
          scene: 'groups',
          message: t('EMPTY_GROUP'),
          description: t('EMPTY_GROUP_DESCRIPTION'),
        }}
        floating={
          <FloatingButton
            icon="plus"
            label={t('ADD_NEW_GROUP')}
            reason={!online && t('NO_INTERNET')}
            onPress={() => setAdding(true)}
          />
        }
      />
      <AddGroupSheet open={adding} onClose={() => setAdding(false)} />
    </Screen>
  );
}
