import { useIsFocused, useNavigation } from '@react-navigation/native';
import { useEffect, useEffectEvent, useState } from 'react';
import { Keyboard } from 'react-native';
import { HerdList, useHerdPages } from '@/components/animals/HerdList';
import { Banner } from '@/components/Banner';
import { FloatingButton } from '@/components/FloatingButton';
import { Header } from '@/components/Header';
import { useDebouncedSearch } from '@/components/hooks/useDebouncedSearch';
import { useLocalData, useLocalDataVersion } from '@/components/hooks/useLocalData';
import { useReportTimeOnScreen } from '@/components/hooks/useReportTimeOnScreen';
import { IconButton } from '@/components/IconButton';
import { Screen } from '@/components/Screen';
import { DiscardChangesSheet } from '@/components/sheets/DiscardChangesSheet';
import { ACTIVITY_TYPE_ID } from '@/constants/activityKinds';
import { OFFBOARDING_EVENT_INFO } from '@/constants/analyticsEventsOfSignedInUsers';
import {
  addMatchingAnimalsToSelection,
  clearAnimalSelection,
  refreshSelectedAnimals,
  resetHerdSelectionAndFilters,
  toggleAnimalSelection,
} from '@/core/animals/animalSelection';
import { countAllAnimals, HERD_PAGE } from '@/core/animals/herdQueries';
import { pullHerdChanges } from '@/core/animals/pullHerdChanges';
import { useTranslate } from '@/localization/i18n';
import { toTranslationKey } from '@/localization/translationKey';
import { useBackButton } from '@/platform/backButton';
import { getOffBoarding } from '@/services/analytics/trackEvent';
import { useOnline } from '@/store/ranchDataHooks';
import type { ActivityType, Animal } from '@/store/recordTypes';
import { useAppDispatch, useAppSelector } from '@/store/store';
import { openMenu, openRoute, useParams } from '../navigation';
import { SelectedAnimalsBar } from './SelectedAnimalsBar';
import { useHerdFilterButtonAndSheet } from './useHerdFilterButtonAndSheet';

const openAnimal = (animal: Animal) => openRoute('AnimalDetails', { animalId: animal });

/**
 * Lists the animals of the ranch with search and filters. Users open an animal, or select animals
 * for an activity.
 */
export function HerdScreen() {
  const { selectedActivity } = useParams('Cattle');
  // When the user selects animals for another activity, this React key changes, which clears the
  // search text.
  return <Herd key={selectedActivity?.id} />;
}

function Herd() {
  const t = useTranslate();
  const dispatch = useAppDispatch();
  const navigation = useNavigation();
  const online = useOnline();
  const params = useParams('Cattle');
  const { selectedActivity: activity, bottomNavigation, fromChooseActivity } = params;
  const chosen = useAppSelector(({ animal }) => animal.selectedAnimalList);
  const storedFilters = useAppSelector(({ animal }) => animal.animalFilters);
  const { search, wanted } = useDebouncedSearch();
  const filters = { ...storedFilters, VISUAL_ID: wanted };
  const herd = useHerdPages(filters);
  const dataVersion = useLocalDataVersion();
  const { data: animalCount } = useLocalData(countAllAnimals, 'all animals', dataVersion);
  const focused = useIsFocused();
  const [confirmingLeave, setConfirmingLeave] = useState(false);
  const filter = useHerdFilterButtonAndSheet(storedFilters, {
    onFilter: (payload) => {
      dispatch({ type: 'ASSERT_FILTERS', payload });
      // Also removes the animals from the filters that another screen has selected.
      dispatch(clearAnimalSelection());
    },
    onApplied: () => getOffBoarding(OFFBOARDING_EVENT_INFO.cattle_filter),
  });
  const milkingBanner = useMilkingBanner(activity);
  useReportTimeOnScreen(OFFBOARDING_EVENT_INFO.cattle_time);

  useEffect(() => {
    getOffBoarding(OFFBOARDING_EVENT_INFO.cattle_view);
  }, []);

  const showPulledChanges = useEffectEvent(() => {
    // While the user selects animals, or after scrolling to the second page, the rows stay where
    // they are. Otherwise, a tap could hit another animal.
    const isInUse = activity || chosen.length > 0 || herd.items.length > HERD_PAGE;
    if (herd.items.length === 0 || !isInUse) herd.retry();
    return dispatch(refreshSelectedAnimals());
  });
  // Whenever the list is opened, filtered or searched, it first shows the stored animals, and then
  // the changes of other users.
  // biome-ignore lint/correctness/useExhaustiveDependencies: when the connection returns, a sync pulls the changes.
  useEffect(() => {
    if (!online || !focused || !herd.loadedKey) return;
    pullHerdChanges().then(showPulledChanges).catch(console.log);
  }, [focused, herd.loadedKey]);

  // biome-ignore lint/correctness/useExhaustiveDependencies: a new data version repeats the reading.
  useEffect(() => {
    dispatch(refreshSelectedAnimals()).catch(console.log);
  }, [dispatch, dataVersion]);

  // Another herd list can be open below this one. It has the same filters, which would stay after a
  // swipe on an iPhone, Android's back key or the browser's back button.
  useEffect(
    () => navigation.addListener('beforeRemove', () => dispatch(resetHerdSelectionAndFilters())),
    [navigation, dispatch],
  );

  const leave = () => {
    dispatch(resetHerdSelectionAndFilters());
    if (activity && fromChooseActivity) openRoute('Activities', { bottomNavigation: true });
    else navigation.goBack();
  };
  const goBack = () => (chosen.length > 0 ? setConfirmingLeave(true) : leave());

  // On an iPhone, a swipe from the edge would close the screen and lose the selected animals without a
  // question.
  useEffect(
    () => navigation.setOptions({ gestureEnabled: chosen.length === 0 }),
    [navigation, chosen.length],
  );

  useBackButton(focused && (chosen.length > 0 || Boolean(fromChooseActivity)), goBack);

  return (
    <Screen
      scroll={false}
      header={
        <Header
          title={fromChooseActivity ? t('SELECT_ANIMALS') : `${t('CATTLE')} (${herd.total})`}
          onMenu={bottomNavigation && chosen.length === 0 ? openMenu : undefined}
          onBack={bottomNavigation && chosen.length === 0 ? undefined : goBack}
          bottomLine={false}
          right={filter.button}
        />
      }
      bottomBar={
        chosen.length > 0 && (
          <SelectedAnimalsBar
            chosen={chosen}
            activity={activity}
            onNone={() => dispatch(clearAnimalSelection())}
            // The list shows the results of a new search text only after a delay.
            onAll={() =>
              dispatch(addMatchingAnimalsToSelection({ ...storedFilters, VISUAL_ID: search.value }))
            }
            onLeave={leave}
          />
        )
      }
    >
      <HerdList
        herd={herd}
        search={search}
        // The default filters are set even if the ranch has no animals yet.
        filtered={filter.filtered && animalCount !== 0}
        chosen={chosen}
        onToggle={(animal) => {
          // The first selected animal shows the bar with the buttons. After a search, the phone's
          // keyboard would cover them.
          if (chosen.length === 0) Keyboard.dismiss();
          dispatch(toggleAnimalSelection(animal));
        }}
        onOpen={activity ? undefined : openAnimal}
        activity={activity}
        top={milkingBanner}
        floating={
          chosen.length === 0 &&
          (!activity || herd.items.length === 0) && (
            <FloatingButton
              icon="plus"
              label={t('ADD_ANIMAL')}
              disabledReason={!online && t('NO_INTERNET')}
              onPress={() => {
                getOffBoarding(OFFBOARDING_EVENT_INFO.add_animal);
                openRoute('AddAnimal');
              }}
            />
          )
        }
      />
      {filter.sheet}
      <DiscardChangesSheet
        open={confirmingLeave}
        onClose={() => setConfirmingLeave(false)}
        onLeave={leave}
      />
    </Screen>
  );
}

/**
 * Returns a banner that explains why the list shows only some animals while the user selects cows
 * for milking. The user can close the banner.
 */
function useMilkingBanner(activity?: ActivityType) {
  const t = useTranslate();
  const [closed, setClosed] = useState(false);
  const { sv_id, smartCard, activityKey } = activity ?? {};
  if (
    closed ||
    sv_id !== ACTIVITY_TYPE_ID.milkingSession ||
    !Array.isArray(smartCard) ||
    !smartCard[0]
  )
    return undefined;
  return (
    <Banner
      text={t(toTranslationKey(`SMART_CARD_FILTER_MESSAGE_${activityKey?.toUpperCase()}`))}
      action={
        <IconButton icon="close" iconSize={20} label={t('CLOSE')} onPress={() => setClosed(true)} />
      }
    />
  );
}
