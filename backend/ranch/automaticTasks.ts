import type { RanchStore, StoredRecord } from '../store/ranchStore';
import type { Animal, Task } from '../store/recordTypes';
import { ANIMAL_GENDER, ANIMAL_TYPE, BREEDING_STATUS } from './animalPropertyIds';
import {
  createTaskLinks,
  getTaskTypeOfActivity,
  HALF_HOUR_DURATION_ID,
  PENDING_TASK_STATUS_ID,
} from './tasksAndReminders';

interface HerdAnimal extends Animal {
  id: number;
  /** Age in days, or `NaN` if the birth date is unknown. */
  age: number;
  daysInBreedStatus: number;
  /** Days until the expected calving, or `NaN` if its date is unknown. */
  daysToCalving: number;
  /** Days since the last recorded calving, or `NaN` if none was recorded. */
  daysSinceCalving: number;
  /** Days since an activity last set the weight, or `NaN` if none did. */
  daysSinceWeighing: number;
}

interface Rule {
  /** Name of the task. The app translates it. */
  name: string;
  activityTypeId: number;
  needsActivity: (animal: HerdAnimal) => boolean;
  /**
   * Returns the day on which the activity is due, such as "2026-05-31". Each animal then gets its
   * own task. Without `dueDay`, the activity is due as soon as an animal needs it, and all animals
   * that need it from the same day on are in one task.
   */
  dueDay?: (animal: HerdAnimal) => string;
}

const isWeaned = ({ weaningDate, weaningWeight }: Animal) =>
  weaningDate !== '' || weaningWeight > 0;

// Comparisons with `NaN` are false, so `!(days <= 60)` is also true if there is no date.
const RULES: Rule[] = [
  {
    name: 'CalvingReminder',
    activityTypeId: 12,
    needsActivity: ({ breedStatusId, daysToCalving }) =>
      breedStatusId === BREEDING_STATUS.pregnant && daysToCalving < 90,
    dueDay: ({ expectedCalvingDate }) => expectedCalvingDate.slice(0, 10),
  },
  {
    name: 'WeaningAgeReminder',
    activityTypeId: 9,
    needsActivity: (animal) =>
      animal.animalTypeId === ANIMAL_TYPE.calf && !isWeaned(animal) && animal.age > 56,
  },
  {
    name: 'PregnancyCheckReminder',
    activityTypeId: 11,
    needsActivity: ({ breedStatusId, daysInBreedStatus }) =>
      breedStatusId === BREEDING_STATUS.exposed && daysInBreedStatus > 30,
  },
  {
    name: 'BreedingReminder',
    activityTypeId: 10,
    needsActivity: ({ animalTypeId, breedStatusId, daysSinceCalving }) =>
      animalTypeId === ANIMAL_TYPE.cow &&
      breedStatusId === BREEDING_STATUS.open &&
      !(daysSinceCalving <= 60),
  },
  {
    name: 'CastrationReminder',
    activityTypeId: 8,
    needsActivity: ({ animalGenderId, age }) =>
      animalGenderId === ANIMAL_GENDER.bullCalf && age > 90 && age < 200,
  },
  {
    name: 'WeightMeasurementReminder',
    activityTypeId: 3,
    needsActivity: (animal) =>
      isWeaned(animal) && animal.age < 200 && !(animal.daysSinceWeighing <= 30),
  },
];

const ACTIVE_STATUS_ID = 1;
const DAY = 24 * 60 * 60 * 1000;
/** Number of days before the due day on which users are reminded of the activity. */
const REMINDER_DAYS = 13;

const readHerd = (ranch: RanchStore, now: number): HerdAnimal[] => {
  const daysSince = (date: string) => (now - Date.parse(date)) / DAY;
  return ranch
    .all('animal')
    .filter(({ animalStatusId }) => animalStatusId === ACTIVE_STATUS_ID)
    .map((animal) => ({
      ...animal,
      age: daysSince(animal.birthDate),
      daysInBreedStatus: daysSince(
        animal.decided.breedStatusId?.byServerClock.slice(0, 10) ?? animal.createdOn,
      ),
      daysToCalving: -daysSince(animal.expectedCalvingDate),
      daysSinceCalving: daysSince(animal.lastCalvingDate),
      daysSinceWeighing: daysSince(animal.decided.weight?.byServerClock.slice(0, 10) ?? ''),
    }));
};

const toTaskDate = (time: number) => new Date(time).toISOString().slice(0, 19);

/** Plans the tasks for one activity. `tasks` are all automatic tasks of the ranch. */
const planActivity = (
  ranch: RanchStore,
  { name, activityTypeId, needsActivity, dueDay }: Rule,
  herd: HerdAnimal[],
  tasks: StoredRecord<Task>[],
  now: number,
) => {
  const taskTypeId = getTaskTypeOfActivity(activityTypeId);
  const unplanned = new Map(herd.filter(needsActivity).map((animal) => [animal.id, animal]));
  const remainingTasks = tasks
    .filter((task) => task.taskTypeId === taskTypeId)
    .flatMap((task) => {
      const morphs = task.morphs.filter(({ entityId }) => {
        const animal = unplanned.get(entityId);
        return animal && (!dueDay || task.dueDate.startsWith(dueDay(animal)));
      });
      for (const { entityId } of morphs) unplanned.delete(entityId);
      if (morphs.length === 0) {
        ranch.remove('task', task.id);
        return [];
      }
      return morphs.length < task.morphs.length
        ? [ranch.update('task', task.id, { morphs }, task)]
        : [task];
    });

  const addTask = (animalIds: number[], dueAt: number, remindAt: number) =>
    ranch.add('task', {
      name,
      notes: '',
      taskTypeId,
      taskStatusId: PENDING_TASK_STATUS_ID,
      eventDurationId: HALF_HOUR_DURATION_ID,
      dueDate: toTaskDate(dueAt),
      remindMeDate: toTaskDate(remindAt),
      isSystemGenerated: true,
      morphs: createTaskLinks('Cattle', animalIds),
    });
  if (dueDay) {
    for (const animal of unplanned.values()) {
      const dueAt = Date.parse(`${dueDay(animal)}T12:00:00Z`);
      addTask([animal.id], dueAt, dueAt - REMINDER_DAYS * DAY);
    }
    return;
  }
  const animalIds = [...unplanned.keys()];
  if (animalIds.length === 0) return;
  // Further animals of a day join its open task. Otherwise a user who enters a herd would get a
  // notification for each animal.
  const taskOfToday = remainingTasks.find(
    ({ taskStatusId, dueDate }) =>
      taskStatusId === PENDING_TASK_STATUS_ID && dueDate.startsWith(toTaskDate(now).slice(0, 10)),
  );
  if (taskOfToday) {
    const morphs = [...taskOfToday.morphs, ...createTaskLinks('Cattle', animalIds)];
    ranch.update('task', taskOfToday.id, { morphs }, taskOfToday);
  } else addTask(animalIds, now, now);
};

/**
 * Plans tasks for the activities that the animals of a ranch need now. Removes an animal from a
 * task when it no longer needs the activity. Until then it stays in the task, even if a user has
 * completed or ignored it, so that it gets no second task for the same work.
 *
 * Called when a phone asks for tasks, or whether there are new ones. Does nothing if no record has
 * changed since the last call on the same day.
 */
export const planAutomaticTasks = (ranch: RanchStore, now: number) =>
  ranch.cacheUntilChange(`automatic tasks on ${toTaskDate(now).slice(0, 10)}`, () => {
    const herd = readHerd(ranch, now);
    const tasks = ranch.findBy('task', 'isSystemGenerated', 1);
    for (const rule of RULES) planActivity(ranch, rule, herd, tasks, now);
  });
