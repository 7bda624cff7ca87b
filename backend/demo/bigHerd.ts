import { REMINDER_TASK_TYPE, TASK_PENDING } from '../ranch/tasks';
import type { RanchStore } from '../store/ranchStore';
import type { Store } from '../store/store';
import { createActivityRecorder } from './activityRecorder';
import { ANIMAL_GENDER, ANIMAL_TYPE, earTagGenerator, randomBreed } from './breedsAndEarTags';
import { createDemoCalendar } from './calendar';
import { addToHerd, animalIds, DEMO_GROUPS, type DemoAnimal, weightOnDay } from './demoHerd';
import { HALF_HOUR_DURATION_ID } from './demoTasks';
import { addDemoPastures } from './pastures';
import { seededRandom } from './seededRandom';

const YEAR = 365;
const BATCH = 50;

export interface HerdSize {
  animals: number;
  activities: number;
  tasks?: number;
}

/** A herd of any size, with as many records of it: for measuring, not for looking at. */
export const createBigHerd = (
  store: Store,
  ranch: RanchStore,
  owner: number,
  { animals, activities, tasks = 0 }: HerdSize,
) => {
  const random = seededRandom(animals + activities);
  const dates = createDemoCalendar(Date.now());
  const recorder = createActivityRecorder(store, ranch, dates);
  const fields = Object.values(addDemoPastures(ranch, dates.utc(-YEAR)));
  for (const name of DEMO_GROUPS) ranch.add('group', { name, description: '' });
  const herd: DemoAnimal[] = [];
  const start = { ranch, dates, random, tag: earTagGenerator(random), herd };
  for (let count = 0; count < animals; count += 1) {
    const born = -YEAR - random.whole(0, 7 * YEAR);
    const isGrown = born < -2.5 * YEAR;
    const dam = herd[random.whole(0, count)];
    addToHerd(
      start,
      { breed: randomBreed(random), isFemale: true, born },
      {
        animalTypeId: isGrown ? ANIMAL_TYPE.cow : ANIMAL_TYPE.calf,
        animalGenderId: isGrown ? 0 : ANIMAL_GENDER.heifer,
        breedStatusId: 1,
        damId: dam && dam.born < born - 2.5 * YEAR ? dam.id : 0,
        pastureId: random.pickOne(fields),
      },
    );
  }

  const weigh = (day: number, ones: DemoAnimal[]) =>
    recorder.record('weight-measurement', day, owner, {
      animals: ones.map((one) => ({
        animalId: one.id,
        date: dates.utc(day, 9),
        weight: String(weightOnDay(day, one)),
      })),
      activityPerformDate: dates.utc(day, 9),
    });
  const drive = (day: number, ones: DemoAnimal[]) =>
    recorder.record('pasture-movement', day, owner, {
      pastureId: random.pickOne(fields),
      movementDate: dates.utc(day, 9),
      animals: animalIds(ones),
      activityContactId: owner,
      activityPurposeId: 1,
      previousPastures: [],
    });
  const vaccinate = (day: number, ones: DemoAnimal[]) =>
    recorder.recordForm('VaccinationActivityForm', day, owner, animalIds(ones), {
      VaccineId: 1,
    });
  const milk = (day: number, ones: DemoAnimal[]) =>
    recorder.recordForm('MilkingSessionActivityForm', day, owner, animalIds(ones), {
      MilkYield: random.whole(20, 36),
    });
  const works = [weigh, drive, vaccinate, milk];

  for (let done = 0; animals > 0 && done < activities; ) {
    const day = -Math.ceil((YEAR * (activities - done)) / activities);
    const size = Math.min(BATCH, animals, activities - done);
    const batch = Array.from(
      { length: size },
      (_, index) => herd[(done + index) % animals] as DemoAnimal,
    );
    recorder.setDay(day);
    random.pickOne(works)(day, batch);
    done += size;
  }

  for (let planned = 0; planned < tasks; planned += 1) {
    const [day, hour] = [random.whole(-YEAR / 2, YEAR / 2), random.whole(6, 18)];
    ranch.add('task', {
      name: `Look after pen ${planned + 1}`,
      notes: '',
      taskTypeId: REMINDER_TASK_TYPE,
      taskStatusId: TASK_PENDING,
      eventDurationId: HALF_HOUR_DURATION_ID,
      dueDate: dates.clock(day, hour),
      remindMeDate: dates.clock(day, hour - 1),
      isSystemGenerated: false,
      morphs: animalIds(herd.slice(planned % animals, (planned % animals) + 1)).map((entityId) => ({
        entityId,
        entityName: 'Cattle',
        morphStatusId: TASK_PENDING,
      })),
    });
  }
};
