import { useNavigation } from '@react-navigation/native';
import { useEffect, useState } from 'react';
import { animalCountText } from '@/components/animals/animalCountText';
import { EmptyState } from '@/components/EmptyState';
import { FloatingButton } from '@/components/FloatingButton';
import { Header } from '@/components/Header';
import { useLocalData, useLocalDataVersion } from '@/components/hooks/useLocalData';
import { useReportTimeOnScreen } from '@/components/hooks/useReportTimeOnScreen';
import { IconButton } from '@/components/IconButton';
import { RecordList, useLocalSearch } from '@/components/lists/RecordList';
import { Chip, ChipList } from '@/components/records/Chip';
import { Initials } from '@/components/records/Initials';
import { RecordListRow } from '@/components/records/RecordListRow';
import { Screen } from '@/components/Screen';
import { OFFBOARDING_EVENT_INFO } from '@/constants/analyticsEventsOfSignedInUsers';
import { colors } from '@/constants/colors';
import { countAnimalsByPasture } from '@/core/animals/animalsByPastureOrGroup';
import { getPastures } from '@/core/pastures/pastureList';
import { useTranslate } from '@/localization/i18n';
import { useOnline, usePastures, usePreference } from '@/store/ranchDataHooks';
import type { Pasture } from '@/store/recordTypes';
import { useAppDispatch, useAppSelector } from '@/store/store';
import { formatMeasure } from '@/utils/numbers';
import { processPolygonData } from '@/utils/pastureGeometry';
import { renderLimitedText } from '@/utils/texts';
import { openRoute, useParams } from '../navigation';
import { OwnershipFilter } from './OwnershipFilter';
import { PasturesMap } from './PasturesMap';
import { SelectedPasturesBar, useSelectedPastures } from './SelectedPasturesBar';

/**
 * Number of characters after which the name of a pasture is cut off while the user selects
 * pastures, because the checkbox leaves less room.
 */
const MAX_NAME_LENGTH = 20;

/**
 * Shows the ranch's pastures as a list and on a map. With the parameter `shouldActivityShow`, users
 * select pastures for which they record maintenance.
 */
export function PasturesScreen() {
  const t = useTranslate();
  const dispatch = useAppDispatch();
  const navigation = useNavigation();
  const online = useOnline();
  const unit = usePreference('AreaUnit');
  const { shouldActivityShow: selecting = false } = useParams('PastureManagement');
  const dataVersion = useLocalDataVersion();
  const {
    data: counts,
    loading,
    error,
    retry,
  } = useLocalData(countAnimalsByPasture, 'pastures', dataVersion);
  const animalsIn = ({ sv_id }: Pasture) => counts?.get(sv_id ?? 0) ?? 0;
  const [tab, setTab] = useState(0);
  const [filtering, setFiltering] = useState(false);
  const { selected, select, toggle } = useSelectedPastures();
  useReportTimeOnScreen(OFFBOARDING_EVENT_INFO.pasture_time);

  // biome-ignore lint/correctness/useExhaustiveDependencies: a new data version repeats the request.
  useEffect(() => {
    dispatch(getPastures()).catch(console.log);
  }, [dispatch, dataVersion]);

  const filter = useAppSelector(({ enums }) => enums.defaultPastureFilter);
  const pastures = usePastures();
  const filtered = pastures.filter((pasture) => !filter || pasture.pastureOwnershipId === filter);
  const { search, found } = useLocalSearch(filtered, ({ name }) => name);
  const withOutline = processPolygonData(found);

  const open = (pasture: Pasture) => openRoute('DetailPasture', { seletedPasture: pasture });
  const row = (pasture: Pasture) => {
    const animals = animalsIn(pasture);
    return (
      <RecordListRow
        picture={<Initials name={pasture.name} />}
        title={(selecting ? renderLimitedText(pasture.name, MAX_NAME_LENGTH) : pasture.name) ?? ''}
        chosen={selecting ? selected.some(({ sv_id }) => sv_id === pasture.sv_id) : undefined}
        multiple
        onPress={() => (selecting ? toggle(pasture) : open(pasture))}
      >
        <ChipList>
          <Chip
            dot={animals ? colors.active : colors.silverColor}
            text={animalCountText(t, animals)}
          />
          <Chip
            icon="area"
            text={Number(pasture.acres) ? formatMeasure(pasture.acres, unit) : t('NA')}
          />
        </ChipList>
      </RecordListRow>
    );
  };

  const title = found.length > 0 ? `${t('PASTURES')} (${found.length})` : t('PASTURE');
  return (
    <Screen
      scroll={false}
      header={
        <Header
          title={selecting ? t('SELECT_PASTURES') : title}
          onBack={navigation.goBack}
          bottomLine={false}
          right={
            tab === 0 && (
              <IconButton
                icon="filter"
                label={t('FILTERS')}
                badge={filter ? 1 : 0}
                onPress={() => setFiltering(true)}
              />
            )
          }
        />
      }
      tabs={{
        tabs: [
          { key: 'list', name: t('PASTURES') },
          { key: 'map', name: t('MAP_VIEW') },
        ],
        index: tab,
        onPress: setTab,
      }}
      footer={
        selected.length > 0 && (
          <SelectedPasturesBar {...{ selected, select, animalsIn }} all={found} />
        )
      }
    >
      {tab === 0 ? (
        <RecordList
          // Lists the pastures only after their animals were counted. Otherwise, all pastures would
          // seem empty at first.
          items={counts ? found : []}
          row={row}
          search={{ ...search, placeholder: t('SEARCH_PASTURE') }}
          filtered={filter > 0}
          loading={loading}
          error={error}
          onRetry={retry}
          empty={{
            illustration: 'pastures',
            message: t('EMPTY_PASTURE'),
            description: t('EMPTY_PASTURE_DESCRIPTION'),
          }}
          floating={
            (!selecting || pastures.length === 0) && (
              <FloatingButton
                icon="plus"
                label={t('ADD_PASTURE')}
                disabledReason={!online && t('NO_INTERNET')}
                onPress={() => openRoute('AddNewPasture')}
              />
            )
          }
        />
      ) : withOutline.length > 0 ? (
        <PasturesMap pastures={withOutline} animalsIn={animalsIn} onOpen={open} />
      ) : (
        <EmptyState
          illustration="pastures"
          message={t('NO_MAP_VIEW_FOUND')}
          description={t('NO_MAP_VIEW_FOUND_DESCRIPTION')}
        />
      )}
      <OwnershipFilter open={filtering} onClose={() => setFiltering(false)} />
    </Screen>
  );
}
