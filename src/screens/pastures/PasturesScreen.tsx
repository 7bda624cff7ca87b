import { useNavigation } from '@react-navigation/native';
import { useEffect, useState } from 'react';
import { animalCountText } from '@/components/animals/animalCountText';
import { EmptyState } from '@/components/EmptyState';
import { FloatingButton } from '@/components/FloatingButton';
import { Header } from '@/components/Header';
import { useDataVersion } from '@/components/hooks/useDataVersion';
import { useRead } from '@/components/hooks/useRead';
import { useReportTimeOnScreen } from '@/components/hooks/useReportTimeOnScreen';
import { IconButton } from '@/components/IconButton';
import { RecordList, useLocalSearch } from '@/components/lists/RecordList';
import { Chip, Chips } from '@/components/records/Chip';
import { Initials } from '@/components/records/Initials';
import { Row } from '@/components/records/Row';
import { Screen } from '@/components/Screen';
import { Tabs } from '@/components/Tabs';
import { OFFBOARDING_EVENT_INFO } from '@/constants/analyticsEvents';
import { colors } from '@/constants/colors';
import { countByPasture } from '@/core/animals/animalsByPlace';
import { getPastures } from '@/core/pastures/actions';
import { useTranslate } from '@/localization/i18n';
import { useOnline, usePastures, usePreference } from '@/store/hooks';
import type { Pasture } from '@/store/rows';
import { useAppDispatch, useAppSelector } from '@/store/store';
import { formatMeasure } from '@/utils/numbers';
import { processPolygonData } from '@/utils/pastureOutlines';
import { renderLimitedText } from '@/utils/texts';
import { openRoute, useParams } from '../navigation';
import { OwnershipFilter } from './OwnershipFilter';
import { PasturesMap } from './PasturesMap';
import { SelectedPasturesBar, useSelectedPastures } from './SelectedPastures';

/** Beside its mark a name has this much room. */
const LONGEST = 20;

/** The ranch's pastures as a list and on a map; opened to choose some for their maintenance, too. */
export function PasturesScreen() {
  const t = useTranslate();
  const dispatch = useAppDispatch();
  const navigation = useNavigation();
  const online = useOnline();
  const unit = usePreference('AreaUnit');
  const { shouldActivityShow: choosing = false } = useParams('PastureManagement');
  const fresh = useDataVersion();
  const { data: counts, loading, error, retry } = useRead(countByPasture, 'pastures', fresh);
  const animalsIn = ({ sv_id }: Pasture) => counts?.get(sv_id ?? 0) ?? 0;
  const [tab, setTab] = useState(0);
  const [filtering, setFiltering] = useState(false);
  const { chosen, choose, toggle } = useSelectedPastures();
  useReportTimeOnScreen(OFFBOARDING_EVENT_INFO.pasture_time);

  // biome-ignore lint/correctness/useExhaustiveDependencies: asked for anew with each visit.
  useEffect(() => {
    dispatch(getPastures()).catch(console.log);
  }, [dispatch, fresh]);

  const filter = useAppSelector(({ enums }) => enums.defaultPastureFilter);
  const held = usePastures().filter((place) => !filter || place.pastureOwnershipId === filter);
  const { search, found } = useLocalSearch(held, ({ name }) => name);
  const mapped = processPolygonData(found);

  const open = (place: Pasture) => openRoute('DetailPasture', { seletedPasture: place });
  const row = (place: Pasture) => {
    const animals = animalsIn(place);
    return (
      <Row
        picture={<Initials name={place.name} />}
        title={(choosing ? renderLimitedText(place.name, LONGEST) : place.name) ?? ''}
        chosen={choosing ? chosen.some(({ sv_id }) => sv_id === place.sv_id) : undefined}
        multiple
        onPress={() => (choosing ? toggle(place) : open(place))}
      >
        <Chips>
          <Chip
            dot={animals ? colors.active : colors.silverColor}
            text={animalCountText(t, animals)}
          />
          <Chip
            icon="area"
            text={Number(place.acres) ? formatMeasure(place.acres, unit) : t('NA')}
          />
        </Chips>
      </Row>
    );
  };

  const title = found.length > 0 ? `${t('PASTURES')} (${found.length})` : t('PASTURE');
  return (
    <Screen
      scroll={false}
      header={
        <Header
          title={choosing ? t('SELECT_PASTURES') : title}
          onBack={navigation.goBack}
          bottomLine={false}
          right={
            tab === 0 && (
              <IconButton
                icon="filter"
                label={t('FILTERS')}
                badge={1}
                onPress={() => setFiltering(true)}
              />
            )
          }
        />
      }
      footer={
        chosen.length > 0 && <SelectedPasturesBar {...{ chosen, choose, animalsIn }} all={found} />
      }
    >
      <Tabs
        index={tab}
        onPress={setTab}
        tabs={[
          { key: 'list', name: t('PASTURES') },
          { key: 'map', name: t('MAP_VIEW') },
        ]}
      />
      {tab === 0 ? (
        <RecordList
          // Until their animals are counted, none is said to be empty.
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
            !choosing && (
              <FloatingButton
                icon="plus"
                label={t('ADD_PASTURE')}
                disabledReason={!online && t('NO_INTERNET')}
                onPress={() => openRoute('AddNewPasture')}
              />
            )
          }
        />
      ) : mapped.length > 0 ? (
        <PasturesMap places={mapped} animalsIn={animalsIn} onOpen={open} />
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
