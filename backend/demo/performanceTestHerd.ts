/*
 * Fills a ranch with a herd of the requested size, then with activities over the past year and
 * with reminder tasks. Animals come first because activities and tasks refer to them by their
 * place in the herd array. Activities go through the herd in batches and move forward in time,
 * each batch getting one of four kinds at random. The random generator is seeded from the
 * requested numbers, while the dates start from the current time.
 */
import { ANIMAL_GENDER, ANIMAL_TYPE, BREEDING_STATUS } from '../ranch/animalPropertyIds';
import {
  createTaskLinks,
  HALF_HOUR_DURATION_ID,
  PENDING_TASK_STATUS_ID,
  REMINDER_TASK_TYPE_ID,
} from '../ranch/tasksAndReminders';
import type { RanchStore } from '../store/ranchStore';
import type { Store } from '../store/store';
import { createActivityRecorder } from './activityRecorder';
import { chooseRandomBreed, createEarTagGenerator } from './breedWeightsAndEarTags';
import { createDemoDateConverters } from './demoDates';
import {
  addToHerd,
  calculateWeightOnDay,
  DEMO_CATTLE_GROUPS,
  type DemoAnimal,
  getIdsOfAnimals,
} from './demoHerd';
import { addDemoPastures } from './demoPastures';
import { createSeededRandom } from './seededRandom';

const YEAR = 365;
const ANIMALS_PER_ACTIVITY = 50;

/**
 * The activities number counts animals taking part, not records: one record for 50 animals uses up
 * 50.
 */
export interface HerdSize {
  animals: number;
  activities: number;
  tasks?: number;
}

/** Creates a herd of any size with simple activities and tasks, for performance tests. */
export const createPerformanceTestHerd = (
  store: Store,
  ranch: RanchStore,
  ownerId: number,
  { animals, activities, tasks = 0 }: HerdSize,
) => {
  // The same numbers of animals and activities give the same seed; the number of tasks doesn't
  // affect it.
  const random = createSeededRandom(animals + activities);
  const dates = createDemoDateConverters(Date.now());
  const recorder = createActivityRecorder(store, ranch, dates);
  const pastureIds = Object.values(addDemoPastures(ranch, dates.utc(-YEAR)));
  for (const name of DEMO_CATTLE_GROUPS) ranch.add('group', { name, description: '' });
  const herd: DemoAnimal[] = [];
  const farm = { ranch, dates, random, nextEarTag: createEarTagGenerator(random), herd };
  for (let count = 0; count < animals; count += 1) {
    // Animals are at least a year old, and those older than 912.5 days become pregnant cows.
    const born = -YEAR - random.whole(0, 7 * YEAR);
    const isGrown = born < -2.5 * YEAR;
    // Only animals added earlier can be picked, and the first animal finds none. A pick that isn't
    // more than 912.5 days older is dropped below and leaves damId at 0.
    const dam = herd[random.whole(0, count)];
    addToHerd(
      farm,
      { breed: chooseRandomBreed(random), isFemale: true, born },
      {
        animalTypeId: isGrown ? ANIMAL_TYPE.cow : ANIMAL_TYPE.calf,
        animalGenderId: isGrown ? 0 : ANIMAL_GENDER.heifer,
        breedStatusId: BREEDING_STATUS[isGrown ? 'pregnant' : 'open'],
        expectedCalvingDate: isGrown ? dates.date(random.whole(30, 280)) : '',
        weaningDate: dates.date(born + 70),
        damId: dam && dam.born < born - 2.5 * YEAR ? dam.id : 0,
        pastureId: random.pickOne(pastureIds),
      },
    );
  }

  const weigh = (day: number, batch: DemoAnimal[]) =>
    recorder.record('weight-measurement', day, ownerId, {
      animals: batch.map((animal) => ({
        animalId: animal.id,
        date: dates.utc(day, 9),
        weight: String(calculateWeightOnDay(day, animal)),
      })),
      activityPerformDate: dates.utc(day, 9),
    });
  const move = (day: number, batch: DemoAnimal[]) =>
    recorder.record('pasture-movement', day, ownerId, {
      pastureId: random.pickOne(pastureIds),
      movementDate: dates.utc(day, 9),
      animals: getIdsOfAnimals(batch),
      activityContactId: ownerId,
      activityPurposeId: 1,
      previousPastures: [],
    });
  const vaccinate = (day: number, batch: DemoAnimal[]) =>
    recorder.recordForm('VaccinationActivityForm', day, ownerId, getIdsOfAnimals(batch), {
      VaccineId: 1,
    });
  // One yield is drawn for the whole batch, not one for each animal.
  const milk = (day: number, batch: DemoAnimal[]) =>
    recorder.recordForm('MilkingSessionActivityForm', day, ownerId, getIdsOfAnimals(batch), {
      MilkYield: random.whole(20, 36),
    });
  const activityTypes = [weigh, move, vaccinate, milk];

  // Without animals the batch size would be 0 and the loop wouldn't end, hence the check.
  for (let recorded = 0; animals > 0 && recorded < activities; ) {
    // Days run from -365 up to -1 at the latest. With 120 animals and 130 activities, the three
    // batches fall on days -365, -225 and -85.
    const day = -Math.ceil((YEAR * (activities - recorded)) / activities);
    // The limit by animals keeps an animal from appearing twice in a batch. In the same example
    // the sizes are 50, 50 and 30, and the last batch wraps around to the first 10 animals.
    const size = Math.min(ANIMALS_PER_ACTIVITY, animals, activities - recorded);
    const batch = Array.from(
      { length: size },
      (_, index) => herd[(recorded + index) % animals] as DemoAnimal,
    );
    // The recorder is set to the batch's day before the activity is recorded on it.
    recorder.setDay(day);
    random.pickOne(activityTypes)(day, batch);
    recorded += size;
  }

  // Tasks go around the herd too: with 3 animals, the fifth task links to the second one. In an
  // empty herd the remainder is NaN, which slice treats as 0, so the task links to no animal.
  for (let index = 0; index < tasks; index += 1) {
    const [day, hour] = [random.whole(-YEAR / 2, YEAR / 2), random.whole(6, 18)];
    ranch.add('task', {
      name: `Look after pen ${index + 1}`,
      notes: '',
      taskTypeId: REMINDER_TASK_TYPE_ID,
      taskStatusId: PENDING_TASK_STATUS_ID,
      eventDurationId: HALF_HOUR_DURATION_ID,
      dueDate: dates.utcWithoutZone(day, hour),
      remindMeDate: dates.utcWithoutZone(day, hour - 1),
      isSystemGenerated: false,
      morphs: createTaskLinks(
        'Cattle',
        getIdsOfAnimals(herd.slice(index % animals, (index % animals) + 1)),
      ),
    });
  }
};
