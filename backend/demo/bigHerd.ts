import { PENDING, REMINDER_TASK } from '../ranch/tasks';
import type { Ranch } from '../store/ranch';
import type { Store } from '../store/store';
import { calendar } from './calendar';
import { breedOfFounder, SEX, TYPE, tagger } from './cattle';
import { openDiary } from './diary';
import { enter, GROUPS, idsOf, type Life, weightOn } from './farm';
import { layOutPastures } from './pastures';
import { HALF_AN_HOUR } from './plans';
import { chance } from './random';

const YEAR = 365;
const BATCH = 50;

export interface Size {
  animals: number;
  activities: number;
  tasks?: number;
}

/** A herd of any size, with as many records of it: for measuring, not for looking at. */
export const bigHerd = (
  store: Store,
  ranch: Ranch,
  owner: number,
  { animals, activities, tasks = 0 }: Size,
) => {
  const luck = chance(animals + activities);
  const dates = calendar(Date.now());
  const diary = openDiary(store, ranch, dates);
  const fields = Object.values(layOutPastures(ranch, dates.utc(-YEAR)));
  for (const name of GROUPS) ranch.add('group', { name, description: '' });
  const herd: Life[] = [];
  const start = { ranch, dates, luck, tag: tagger(luck), herd };
  for (let count = 0; count < animals; count += 1) {
    const born = -YEAR - luck.whole(0, 7 * YEAR);
    const isGrown = born < -2.5 * YEAR;
    const dam = herd[luck.whole(0, count)];
    enter(
      start,
      { breed: breedOfFounder(luck), isFemale: true, born },
      {
        animalTypeId: isGrown ? TYPE.cow : TYPE.calf,
        animalGenderId: isGrown ? 0 : SEX.heifer,
        breedStatusId: 1,
        damId: dam && dam.born < born - 2.5 * YEAR ? dam.id : 0,
        pastureId: luck.one(fields),
      },
    );
  }

  const weigh = (day: number, ones: Life[]) =>
    diary.note('weight-measurement', day, owner, {
      animals: ones.map((one) => ({
        animalId: one.id,
        date: dates.utc(day, 9),
        weight: String(weightOn(day, one)),
      })),
      activityPerformDate: dates.utc(day, 9),
    });
  const drive = (day: number, ones: Life[]) =>
    diary.note('pasture-movement', day, owner, {
      pastureId: luck.one(fields),
      movementDate: dates.utc(day, 9),
      animals: idsOf(ones),
      activityContactId: owner,
      activityPurposeId: 1,
      previousPastures: [],
    });
  const vaccinate = (day: number, ones: Life[]) =>
    diary.fill('VaccinationActivityForm', day, owner, idsOf(ones), {
      VaccineId: 1,
    });
  const milk = (day: number, ones: Life[]) =>
    diary.fill('MilkingSessionActivityForm', day, owner, idsOf(ones), {
      MilkYield: luck.whole(20, 36),
    });
  const works = [weigh, drive, vaccinate, milk];

  for (let done = 0; animals > 0 && done < activities; ) {
    const day = -Math.ceil((YEAR * (activities - done)) / activities);
    const size = Math.min(BATCH, animals, activities - done);
    const batch = Array.from(
      { length: size },
      (_, index) => herd[(done + index) % animals] as Life,
    );
    diary.turnTo(day);
    luck.one(works)(day, batch);
    done += size;
  }

  for (let planned = 0; planned < tasks; planned += 1) {
    const [day, hour] = [luck.whole(-YEAR / 2, YEAR / 2), luck.whole(6, 18)];
    ranch.add('task', {
      name: `Look after pen ${planned + 1}`,
      notes: '',
      taskTypeId: REMINDER_TASK,
      taskStatusId: PENDING,
      eventDurationId: HALF_AN_HOUR,
      dueDate: dates.clock(day, hour),
      remindMeDate: dates.clock(day, hour - 1),
      isSystemGenerated: false,
      morphs: idsOf(herd.slice(planned % animals, (planned % animals) + 1)).map((entityId) => ({
        entityId,
        entityName: 'Cattle',
        morphStatusId: PENDING,
      })),
    });
  }
};
