import { CommonActions, useNavigation, useRoute } from '@react-navigation/native';
import { isSameDay } from 'date-fns/isSameDay';
import { useEffect, useEffectEvent } from 'react';
import { getCalfDrafts, saveCalfDrafts } from '@/core/activities/calfDrafts';
import type { AnimalForm } from '@/core/animals/form';
import { parseDateValue } from '@/utils/dates';
import { navigation, openRoute, useParams } from './navigation';
import type { CalfParams } from './routes';

/** A calving has no more. */
export const MAX_CALVES = 3;

/** A screen is opened with data alone, and a date is none. */
const asData = (calf: AnimalForm): AnimalForm =>
  Object.fromEntries(
    Object.entries(calf).map(([name, value]) => [
      name,
      value instanceof Date ? value.getTime() : value,
    ]),
  );

/**
 * The calves of the calving that a screen records, as they were entered. `record` is called when
 * somebody wants it recorded right after the last calf.
 *
 * `const { calves, enter, remove } = useCalves(perform)`, `enter(newCalf, hasBirthingEase)`,
 * `enter(calves[1], hasBirthingEase, 1)`
 */
export function useCalves(record: () => unknown) {
  const { key } = useRoute();
  const { setParams } = useNavigation<{ setParams: (params: object) => void }>();
  const { calves = [], isComplete = false } = useParams('Calving');
  const complete = useEffectEvent(() => {
    setParams({ isComplete: false });
    record();
  });
  useEffect(() => {
    if (isComplete) complete();
  }, [isComplete]);

  return {
    calves,
    /** Opens the form of a calf; `at` is the place of one that is changed. */
    openCalfForm: (start: AnimalForm, hasBirthingEase: boolean, at?: number) =>
      openRoute('AddAnimal', {
        calf: {
          calvingScreenKey: key,
          calves,
          initialValues: asData(start),
          hasBirthingEase,
          index: at,
        },
      }),
    removeCalf: (at: number) => setParams({ calves: calves.filter((_, place) => place !== at) }),
  };
}

/**
 * Keeps the calves that were entered for this dam on the phone until their calving is recorded:
 * whoever has lost the screen finds them again when it opens the next time. `forget()` gives them up;
 * `follow(before, on)` moves the calving, and with it those that were born on its day.
 */
export function useCalfDrafts(dam: string) {
  const { setParams } = useNavigation<{ setParams: (params: object) => void }>();
  const { calves } = useParams('Calving');
  const bringBack = useEffectEvent(async () => {
    const kept = await getCalfDrafts(dam);
    if (kept.length > 0) setParams({ calves: kept });
  });
  useEffect(() => {
    const done = calves ? saveCalfDrafts(dam, calves) : bringBack();
    done.catch(console.log);
  }, [dam, calves]);
  return {
    deleteDrafts: () => void saveCalfDrafts(dam, []).catch(console.log),
    moveBirthDates: (before: Date, on: Date) =>
      calves &&
      setParams({
        calves: calves.map((calf) =>
          calf.BIRTH_DATE && isSameDay(parseDateValue(calf.BIRTH_DATE), before)
            ? asData({ ...calf, BIRTH_DATE: on })
            : calf,
        ),
      }),
  };
}

const tellCalving = ({ calvingScreenKey: calving }: CalfParams, news: object) =>
  navigation.dispatch({ ...CommonActions.setParams(news), source: calving });

/** For the form of a calf: puts it among the others, and gives them all. */
export function saveCalf(params: CalfParams, calf: AnimalForm): AnimalForm[] {
  const { calves, index: at = calves.length } = params;
  const all = [...calves.slice(0, at), asData(calf), ...calves.slice(at + 1)];
  tellCalving(params, { calves: all });
  return all;
}

/** For the form of a calf: has the calving recorded as soon as its screen is back. */
export const recordCalving = (params: CalfParams) => tellCalving(params, { isComplete: true });
