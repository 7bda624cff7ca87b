import {
  CommonActions,
  useNavigation,
  useNavigationState,
  useRoute,
} from '@react-navigation/native';
import { isSameDay } from 'date-fns/isSameDay';
import { useEffect, useEffectEvent } from 'react';
import { getCalfDrafts, saveCalfDrafts } from '@/core/activities/calfDrafts';
import type { AnimalFormValues } from '@/core/animals/convertAnimalFormToRequest';
import { parseDateValue } from '@/utils/parseDates';
import { navigation, openRoute, useParams } from './navigation';
import type { CalfParams, ScreenParamsOf } from './routes';

export const MAX_CALVES_PER_CALVING = 3;

/**
 * Converts the dates of a calf into timestamps, because React Navigation's screen parameters must
 * be plain data.
 */
const withTimestamps = (calf: AnimalFormValues): AnimalFormValues =>
  Object.fromEntries(
    Object.entries(calf).map(([name, value]) => [
      name,
      value instanceof Date ? value.getTime() : value,
    ]),
  );

/**
 * For the calving screen: returns the calves that were entered, and functions to change them. Calls
 * `record` if the user saves the whole calving from the form of its last calf.
 *
 * `const { calves, openCalfForm, removeCalf } = useCalvesInCalvingForm(record)`
 */
export function useCalvesInCalvingForm(record: () => unknown) {
  const { key } = useRoute();
  const { setParams } = useNavigation<{ setParams: (params: object) => void }>();
  const { calves = [], isComplete = false } = useParams('Calving');
  const recordOnce = useEffectEvent(() => {
    setParams({ isComplete: false });
    record();
  });
  useEffect(() => {
    if (isComplete) recordOnce();
  }, [isComplete]);

  return {
    calves,
    /**
     * Opens the form for editing the calf at the position `index`. Without `index`, opens the form
     * for adding a calf.
     */
    openCalfForm: ({ initialValues, ...params }: Omit<CalfParams, 'calvingScreenKey'>) =>
      openRoute('AddAnimal', {
        calf: {
          ...params,
          calvingScreenKey: key,
          initialValues: withTimestamps(initialValues),
        },
      }),
    removeCalf: (index: number) =>
      setParams({ calves: calves.filter((_, other) => other !== index) }),
  };
}

/**
 * Stores the calves, the chosen breeding and the date of an unfinished calving in the local
 * database, and restores them when the calving screen of the same dam opens again, for example
 * after the app was closed.
 *
 * `deleteDrafts` deletes the stored data. Call `moveBirthDates` when the date of the calving changes:
 * it also changes the birth date of the calves that were born on the old date.
 */
export function useCalfDrafts(
  dam: string,
  calvingDate: Date,
  restoreCalvingDate: (date: Date) => void,
) {
  const { setParams } = useNavigation<{ setParams: (params: object) => void }>();
  const { calves, breedingId } = useParams('Calving');
  const restoreDrafts = useEffectEvent(async () => {
    const drafts = await getCalfDrafts(dam);
    if (drafts.calves.length === 0) return;
    if (drafts.calvingDate) restoreCalvingDate(new Date(drafts.calvingDate));
    setParams({ calves: drafts.calves, breedingId: drafts.breedingId });
  });
  const day = calvingDate.getTime();
  useEffect(() => {
    const task = calves
      ? saveCalfDrafts(dam, { calves, breedingId, calvingDate: day })
      : restoreDrafts();
    task.catch(console.log);
  }, [dam, calves, breedingId, day]);
  return {
    deleteDrafts: () => void saveCalfDrafts(dam, { calves: [] }).catch(console.log),
    chooseBreeding: ({ id }: { id: string }) => setParams({ breedingId: id }),
    moveBirthDates: (formerDay: Date, newDay: Date) =>
      calves &&
      setParams({
        calves: calves.map((calf) =>
          calf.BIRTH_DATE && isSameDay(parseDateValue(calf.BIRTH_DATE), formerDay)
            ? withTimestamps({ ...calf, BIRTH_DATE: newDay })
            : calf,
        ),
      }),
  };
}

const setCalvingParams = ({ calvingScreenKey }: CalfParams, params: object) =>
  navigation.dispatch({ ...CommonActions.setParams(params), source: calvingScreenKey });

/** For the form of a calf: returns the calves on the screen that records its birth. */
export const useCalvesOfSameBirth = ({ calvingScreenKey }: CalfParams): AnimalFormValues[] =>
  useNavigationState(({ routes }) => {
    const calvingScreen = routes.find(({ key }) => key === calvingScreenKey);
    return (calvingScreen?.params as ScreenParamsOf<'Calving'> | undefined)?.calves;
  }) ?? [];

/**
 * Passes the calf to the screen that records its birth, as a new calf or in place of the edited
 * one. Leaves out the values from the breeding, because the user may still choose another breeding.
 * Returns all calves of this birth.
 */
export function putCalfIntoCalvingForm(
  params: CalfParams,
  calves: AnimalFormValues[],
  calf: AnimalFormValues,
): AnimalFormValues[] {
  const { index = calves.length, breedingValues } = params;
  const entered = Object.fromEntries(
    Object.entries(withTimestamps(calf)).filter(([name]) => !(name in breedingValues)),
  );
  const allCalves = [...calves.slice(0, index), entered, ...calves.slice(index + 1)];
  setCalvingParams(params, { calves: allCalves });
  return allCalves;
}

/**
 * Tells the calving screen, which is open below the calf's form, to save the birth and all calves
 * now.
 */
export const tellCalvingScreenToSave = (params: CalfParams) =>
  setCalvingParams(params, { isComplete: true });
