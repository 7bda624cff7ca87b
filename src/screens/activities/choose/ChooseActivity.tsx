import { useNavigation } from '@react-navigation/native';
import { useEffect, useState } from 'react';
import { joinTexts } from '@/components/capitalization';
import { Header } from '@/components/Header';
import { RecordList } from '@/components/lists/RecordList';
import { Chip } from '@/components/records/Chip';
import { Screen } from '@/components/Screen';
import {
  ACTIVITY_TYPE_ID,
  type ActivityCategory,
  isTypeInCategory,
} from '@/constants/activityKinds';
import { OFFBOARDING_EVENT_INFO } from '@/constants/analyticsEventsOfSignedInUsers';
import { getEligibleAnimalFilters } from '@/core/activities/animalEligibility';
import { clearAnimalSelection } from '@/core/animals/animalSelection';
import { useTranslate } from '@/localization/i18n';
import { getOffBoarding, trackEvent } from '@/services/analytics/trackEvent';
import { useActivityTypes } from '@/store/ranchDataHooks';
import type { ActivityType } from '@/store/recordTypes';
import { useAppDispatch } from '@/store/store';
import { openMenu, openRoute, useParams } from '../../navigation';
import { useStartActivity } from '../../useStartActivity';
import { ActivityTypeRow } from './ActivityTypeRow';
import { CategoryFilter } from './CategoryFilter';

/**
 * Lists the activity types. Pressing a type starts this activity for the selected animals. If none
 * are selected, it opens the herd list to select some.
 */
export function ChooseActivity() {
  const t = useTranslate();
  const dispatch = useAppDispatch();
  const navigation = useNavigation();
  const {
    selectedAnimals = [],
    bottomNavigation,
    animalSelected,
    ...params
  } = useParams('ChooseActivity');
  const [category, setCategory] = useState<ActivityCategory>('all');
  const { start, sheets } = useStartActivity(t('BACK_TO_ACTIVITIES'), navigation.goBack);
  const selectedCount = selectedAnimals.length;

  useEffect(() => {
    trackEvent('Choose Activity', { 'Activity Screen': 'Choose Activity' });
    getOffBoarding(OFFBOARDING_EVENT_INFO.activity_view);
  }, []);

  const types = useActivityTypes()
    .filter((type) => isTypeInCategory(type, category))
    .filter(({ sv_id }) => !selectedCount || sv_id !== ACTIVITY_TYPE_ID.pastureMaintenance)
    // Sorts the activity types by their untranslated names, so that the order is the same in every
    // language.
    .sort((a, b) => (a.name ?? '').localeCompare(b.name ?? ''));

  const choose = (activity: ActivityType) => {
    if (activity.sv_id === ACTIVITY_TYPE_ID.pastureMaintenance)
      return openRoute('PastureManagement', { shouldActivityShow: true });
    if (selectedCount) {
      const screenParams = { isActivityTracker: params.isActivityTracker };
      return void start({
        activity,
        animals: selectedAnimals,
        schedule: 'ask',
        screenParams,
      });
    }
    dispatch(clearAnimalSelection());
    dispatch({ type: 'ASSERT_FILTERS', payload: getEligibleAnimalFilters(activity.sv_id) });
    openRoute('Cattle', { selectedActivity: activity, fromChooseActivity: true });
  };

  return (
    <Screen
      scroll={false}
      header={
        <Header
          title={t(bottomNavigation ? 'ACTIVITIES' : 'SELECT_ACTIVITY_TO_PERFORM')}
          onMenu={bottomNavigation ? openMenu : undefined}
          onBack={
            bottomNavigation
              ? undefined
              : () => {
                  getOffBoarding(OFFBOARDING_EVENT_INFO.activity_cancel);
                  navigation.goBack();
                }
          }
        />
      }
    >
      <CategoryFilter chosen={category} onChoose={setCategory} />
      <RecordList
        items={types}
        row={(type) => <ActivityTypeRow type={type} onPress={() => choose(type)} />}
        empty={{ illustration: 'list', message: t('NO_ACTIVITY_FOUND') }}
        top={
          selectedCount > 0 &&
          !animalSelected && (
            <Chip
              icon="cow"
              text={joinTexts(
                selectedCount,
                t(selectedCount > 1 ? 'ANIMALS_SELECTED' : 'ANIMAL_SELECTED'),
              )}
            />
          )
        }
      />
      {sheets}
    </Screen>
  );
}
