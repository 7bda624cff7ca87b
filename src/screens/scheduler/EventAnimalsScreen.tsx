import { CommonActions, useNavigation } from '@react-navigation/native';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { HerdList, useHerdPages } from '@/components/animals/HerdList';
import { Button, ButtonRow } from '@/components/Button';
import { Header } from '@/components/Header';
import { useDebouncedSearch } from '@/components/hooks/useDebouncedSearch';
import { useRead } from '@/components/hooks/useRead';
import { SelectionBar } from '@/components/lists/SelectionBar';
import { Screen } from '@/components/Screen';
import { ConfirmSheet } from '@/components/sheets/ConfirmSheet';
import { MessageSheet } from '@/components/sheets/MessageSheet';
import { space } from '@/components/theme';
import { OFFBOARDING_EVENT_INFO } from '@/constants/analyticsEvents';
import { eligibilityFilters, findObjection, type Objection } from '@/core/activities/eligibility';
import { canBeSelected } from '@/core/animals/animalTraits';
import { getAnimalsByServerIds } from '@/core/animals/find';
import { getAnimalsMatching } from '@/core/animals/herd';
import { toggleAnimal } from '@/core/animals/selection';
import { useTranslate } from '@/localization/i18n';
import { getOffBoarding } from '@/services/analytics/events';
import { type AnimalFilters, animalFilters, withNullDefaults } from '@/store/filters';
import type { Animal } from '@/store/rows';
import { useHerdFilter } from '../herd/useHerdFilter';
import { navigation, useParams } from '../navigation';

const events = OFFBOARDING_EVENT_INFO.calendar_event;
const WAIT_MS = 500;

/** An event names its animals by the back end's numbers. */
const canBeLinked = (animal: Animal) => animal.sv_id !== 0 && canBeSelected(animal);

/** The animals that the activity of an event is for. */
export function EventAnimalsScreen() {
  const t = useTranslate();
  const { goBack } = useNavigation();
  const { event, activity, chosen: before = [] } = useParams('AnimalList');
  const [filters, setFilters] = useState<AnimalFilters>(() =>
    withNullDefaults(animalFilters, eligibilityFilters(activity?.sv_id)),
  );
  const { search, wanted } = useDebouncedSearch(WAIT_MS);
  const herd = useHerdPages({ ...filters, VISUAL_ID: wanted });
  const { data: first = [] } = useRead(() => getAnimalsByServerIds(before), 'chosen before');
  const [changed, setChosen] = useState<Animal[]>();
  const chosen = changed ?? first;
  const [objection, setObjection] = useState<Objection>();
  const [unknown, setUnknown] = useState(false);
  const filter = useHerdFilter(filters, { onFilter: setFilters });
  const forget = () => setObjection(undefined);

  const tell = (animals: Animal[]) =>
    navigation.dispatch({
      ...CommonActions.setParams({ chosen: animals.map(({ sv_id }) => sv_id) }),
      source: event,
    });
  const toggle = (animal: Animal) =>
    animal.sv_id === 0 ? setUnknown(true) : setChosen(toggleAnimal(chosen, animal));
  const skip = () => {
    tell([]);
    goBack();
    getOffBoarding(events.event_skip_animal_click);
  };
  const go = async () => {
    tell(chosen);
    getOffBoarding(events.event_continue_animal_click);
    const against = await findObjection(activity?.sv_id, chosen, t, { planned: true });
    if (against) setObjection(against);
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
              <SelectionBar
                of="ANIMAL"
                count={chosen.length}
                onSelectNone={() => setChosen([])}
                onSelectAll={async () => {
                  const animals = await getAnimalsMatching({ ...filters, VISUAL_ID: wanted });
                  // Whoever has chosen otherwise meanwhile keeps that.
                  setChosen((now) => (now === changed ? animals.filter(canBeLinked) : now));
                }}
              />
            </View>
            <ButtonRow>
              <Button look="secondary" label={t('SKIP')} onPress={skip} />
              <Button label={t('CONTINUE')} onPress={go} />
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
        onClose={forget}
        warningIcon
        title={t('WARNING')}
        message={objection?.text}
        confirmLabel={t('CONTINUE')}
        cancelLabel={t('BACK_TO_CATTLE')}
        onConfirm={goBack}
      />
      <MessageSheet
        open={objection?.kind === 'refusal'}
        onClose={forget}
        text={objection?.text ?? ''}
        button={t('BACK_TO_ACTIVITIES')}
      />
      <MessageSheet
        open={unknown}
        onClose={() => setUnknown(false)}
        text={t('ANIMAL_NOT_SYNCED')}
        button={t('OK')}
      />
    </Screen>
  );
}

const styles = StyleSheet.create({
  foot: { gap: space.s },
  bar: { marginHorizontal: -space.edge },
});
