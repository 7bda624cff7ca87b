import { useNavigation } from '@react-navigation/native';
import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { EmptyState } from '@/components/EmptyState';
import { Header } from '@/components/Header';
import { useActionRunner } from '@/components/hooks/useActionRunner';
import { useLocalData, useLocalDataVersion } from '@/components/hooks/useLocalData';
import { IconButton } from '@/components/IconButton';
import { Screen } from '@/components/Screen';
import { ConfirmSheet } from '@/components/sheets/ConfirmSheet';
import { OFFBOARDING_EVENT_INFO } from '@/constants/analyticsEventsOfSignedInUsers';
import { statusIds } from '@/constants/animals';
import { findAnimalById } from '@/core/animals/findAnimals';
import { deleteAnimal } from '@/core/animals/saveAnimalOnServer';
import { useTranslate } from '@/localization/i18n';
import { getOffBoarding } from '@/services/analytics/trackEvent';
import { useOnline } from '@/store/ranchDataHooks';
import type { Animal } from '@/store/recordTypes';
import { useAppDispatch } from '@/store/store';
import { openRoute, useParams } from '../navigation';
import { Timeline } from './AnimalActivityTimeline';
import { AnimalProfile } from './AnimalProfile';

/**
 * How long the message "Animal deleted" stays visible before the screen closes, in milliseconds.
 */
const MESSAGE_MS = 3000;

/** Screen of an animal with two tabs: its profile and its activities. */
export function AnimalScreen() {
  const t = useTranslate();
  const dispatch = useAppDispatch();
  const navigation = useNavigation();
  const online = useOnline();
  const { attempt, busy, finish, finished: deleted, toast } = useActionRunner();
  const { animalId: animalParam } = useParams('AnimalDetails');
  const requestedId = animalParam.id || animalParam.sv_id;
  const { data, loading, error } = useLocalData(
    () => findAnimalById(animalParam),
    requestedId,
    useLocalDataVersion(),
  );
  const animal = data ?? (animalParam.id ? (animalParam as Animal) : undefined);
  const [tab, setTab] = useState(0);
  const [timelineOpened, setTimelineOpened] = useState(false);
  const [confirmingDelete, setConfirmingDelete] = useState(false);

  useEffect(() => {
    getOffBoarding(OFFBOARDING_EVENT_INFO.animal_detail_view);
  }, []);

  const openTab = (index: number) => {
    setTab(index);
    if (index === 1) setTimelineOpened(true);
  };

  const remove = async (id: number) => {
    const done = await attempt('animal: delete', () => dispatch(deleteAnimal(id)));
    if (!done) return;
    getOffBoarding(OFFBOARDING_EVENT_INFO.cattle_delete);
    finish(t('ANIMAL_DELETED'), MESSAGE_MS, () => openRoute('Cattle', { bottomNavigation: true }));
  };

  const canChange = tab === 0 && !deleted && animal && !animal.isDeleted;
  const locked = !online || busy;
  return (
    <Screen
      tinted
      scroll={false}
      header={
        <Header
          title={animal?.visualId ?? ''}
          onBack={navigation.goBack}
          bottomLine={false}
          right={
            canChange && [
              <IconButton
                key="delete"
                icon="delete"
                label={t('DELETE_ANIMAL')}
                disabled={locked || animal.sv_id === 0}
                onPress={() => {
                  getOffBoarding(OFFBOARDING_EVENT_INFO.animal_confirm);
                  setConfirmingDelete(true);
                }}
              />,
              // If the server has refused a calf, its ear tag must be corrected, even if it was
              // sold.
              (animal.animalStatusId !== statusIds.Sold || animal.sv_id === 0) && (
                <IconButton
                  key="edit"
                  icon="edit"
                  label={t('EDIT')}
                  disabled={locked}
                  onPress={() => openRoute('AddAnimal', { animals: animal })}
                />
              ),
            ]
          }
        />
      }
      tabs={{
        tabs: [
          { key: 'profile', name: t('PROFILE') },
          { key: 'timeline', name: t('TIMELINE') },
        ],
        index: tab,
        onPress: openTab,
      }}
      toast={toast}
    >
      {animal ? (
        <>
          {tab === 0 && <AnimalProfile animal={animal} />}
          {/* The timeline stays mounted behind the profile, so that its month stays expanded. */}
          {timelineOpened && (
            <View style={tab === 0 ? styles.hidden : styles.timeline}>
              <Timeline animal={animal} />
            </View>
          )}
        </>
      ) : (
        !loading && <EmptyState illustration="search" message={error ?? t('NO_ANIMAL_FOUND')} />
      )}
      <ConfirmSheet
        open={confirmingDelete}
        onClose={() => setConfirmingDelete(false)}
        warningIcon
        danger
        title={t('DELETE_ANIMAL')}
        message={t('DELETE_MESSAGE')}
        onConfirm={() => animal && void remove(animal.sv_id)}
      />
    </Screen>
  );
}

const styles = StyleSheet.create({
  timeline: { flex: 1 },
  hidden: { display: 'none' },
});
