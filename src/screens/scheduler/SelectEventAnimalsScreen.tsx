import { CommonActions, useNavigation } from '@react-navigation/native';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { HerdList, useHerdPages } from '@/components/animals/HerdList';
import { Button, ButtonRow } from '@/components/Button';
import { Header } from '@/components/Header';
import { useDebouncedSearch } from '@/components/hooks/useDebouncedSearch';
import { useLocalData } from '@/components/hooks/useLocalData';
import { SelectAllOrNoneBar } from '@/components/lists/SelectAllOrNoneBar';
import { Screen } from '@/components/Screen';
import { ConfirmSheet } from '@/components/sheets/ConfirmSheet';
import { MessageSheet } from '@/components/sheets/MessageSheet';
import { spacing } from '@/components/theme';
import { OFFBOARDING_EVENT_INFO } from '@/constants/analyticsEventsOfSignedInUsers';
import {
  findIneligibilityReason,
  getEligibleAnimalFilters,
  type IneligibilityReason,
  leaveOutImpossible,
} from '@/core/activities/animalEligibility';
import { addAnimals, addOrRemoveAnimal } from '@/core/animals/animalSelection';
import { isAnimalSelectable } from '@/core/animals/animalTraits';
import { getAnimalsByServerIds } from '@/core/animals/findAnimals';
import { getAnimalsMatchingFilters } from '@/core/animals/herdQueries';
import { useTranslate } from '@/localization/i18n';
import { getOffBoarding } from '@/services/analytics/trackEvent';
import {
  type AnimalFilters,
  animalFilters,
  setEmptyFiltersToNull,
} from '@/store/defaultListFilters';
import type { Animal } from '@/store/recordTypes';
import { useHerdFilterButtonAndSheet } from '../herd/useHerdFilterButtonAndSheet';
import { navigation, useParams } from '../navigation';

const events = OFFBOARDING_EVENT_INFO.calendar_event;
const SEARCH_DELAY_MS = 500;

/**
 * Returns whether an animal can be selected for an event. Events refer to animals by server id, so
 * the animal must have one.
 */
const canBeLinked = (animal: Animal) => animal.sv_id !== 0 && isAnimalSelectable(animal);

/** Screen for selecting the animals of a scheduled event. */
export function SelectEventAnimalsScreen() {
  const t = useTranslate();
  const { goBack } = useNavigation();
  const { event, activity, chosen: initialIds = [] } = useParams('AnimalList');
  const [filters, setFilters] = useState<AnimalFilters>(() =>
    setEmptyFiltersToNull(animalFilters, {
      ...getEligibleAnimalFilters(activity?.sv_id),
      SELECTED_ANIMALS: initialIds,
    }),
  );
  const { search, wanted } = useDebouncedSearch(SEARCH_DELAY_MS);
  const herd = useHerdPages({ ...filters, VISUAL_ID: wanted });
  const { data: initialAnimals = [] } = useLocalData(
    () => getAnimalsByServerIds(initialIds),
    'chosen before',
  );
  const [changedSelection, setChangedSelection] = useState<Animal[]>();
  const chosen = changedSelection ?? initialAnimals;
  const [objection, setObjection] = useState<IneligibilityReason>();
  const [notSynced, setNotSynced] = useState(false);
  const filter = useHerdFilterButtonAndSheet(filters, { onFilter: setFilters });
  const closeObjection = () => setObjection(undefined);

  const passToEditor = (animals: Animal[]) =>
    navigation.dispatch({
      ...CommonActions.setParams({ chosen: animals.map(({ sv_id }) => sv_id) }),
      source: event,
    });
  const toggle = (animal: Animal) =>
    animal.sv_id === 0
      ? setNotSynced(true)
      : setChangedSelection(addOrRemoveAnimal(chosen, animal));
  const skip = () => {
    passToEditor([]);
    goBack();
    getOffBoarding(events.event_skip_animal_click);
  };
  const continueWithSelection = async () => {
    passToEditor(chosen);
    getOffBoarding(events.event_continue_animal_click);
    const newObjection = await findIneligibilityReason(activity?.sv_id, chosen, t, {
      planned: true,
    });
    if (newObjection) setObjection(newObjection);
    else goBack();
  };

  return (
    <Screen
      scroll={false}
      header={
        <Header
          title={t('SELECT_ANIMALS')}
          onBack={goBack}
          bottomLine={false}
          right={filter.button}
        />
      }
      footer={
        herd.items.length > 0 && (
          <View style={styles.foot}>
            <View style={styles.bar}>
              <SelectAllOrNoneBar
                of="ANIMAL"
                count={chosen.length}
                onSelectNone={() => setChangedSelection([])}
                onSelectAll={async () => {
                  // The list shows the results of a new search text only after a delay.
                  const animals = await getAnimalsMatchingFilters({
                    ...filters,
                    VISUAL_ID: search.value,
                  });
                  // "Select All" first reads all animals from the database. If the user selects or
                  // deselects an animal while they are being read, "Select All" has no effect.
                  setChangedSelection((now) =>
                    now === changedSelection
                      ? addAnimals(chosen, animals.filter(canBeLinked))
                      : now,
                  );
                }}
              />
            </View>
            <ButtonRow>
              <Button look="secondary" label={t('SKIP')} onPress={skip} />
              <Button label={t('CONTINUE')} onPress={continueWithSelection} />
            </ButtonRow>
          </View>
        )
      }
    >
      <HerdList
        herd={herd}
        search={search}
        filtered={filter.filtered}
        chosen={chosen}
        onToggle={toggle}
        activity={activity}
      />
      {filter.sheet}
      <ConfirmSheet
        open={objection?.kind === 'warning'}
        onClose={closeObjection}
        warningIcon
        title={t('WARNING')}
        message={objection?.text}
        confirmLabel={t('CONTINUE')}
        cancelLabel={t('BACK_TO_CATTLE')}
        onConfirm={() => {
          passToEditor(leaveOutImpossible(chosen, activity?.sv_id));
          goBack();
        }}
      />
      <MessageSheet
        open={objection?.kind === 'refusal'}
        onClose={closeObjection}
        text={objection?.text ?? ''}
        button={t('BACK_TO_ACTIVITIES')}
      />
      <MessageSheet
        open={notSynced}
        onClose={() => setNotSynced(false)}
        text={t('ANIMAL_NOT_SYNCED')}
        button={t('OK')}
      />
    </Screen>
  );
}

const styles = StyleSheet.create({
  foot: { gap: spacing.s },
  bar: { marginHorizontal: -spacing.edge },
});
