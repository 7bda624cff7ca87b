import { REMINDER_TASK_TYPE, TASK_COMPLETED, TASK_PENDING } from '../ranch/tasks';
import type { Task } from '../store/records';
import { animalIds, animalsOnRanch, type DemoAnimal, type DemoFarm, isPregnant } from './demoHerd';

export const HALF_HOUR_DURATION_ID = 1601;

/** The type of task that stands for an activity. */
const taskFor = (activityTypeId: number) => 100 + activityTypeId;

const linked = (entityName: string, ids: number[], morphStatusId = TASK_PENDING) =>
  ids.map((entityId) => ({ entityId, entityName, morphStatusId }));

interface Plan {
  day: number;
  hour: number;
  name: string;
  notes?: string;
  activity?: number;
  animals?: number[];
}

/** Bred long enough ago to tell whether she is pregnant. */
const isUnchecked = (cow: DemoAnimal) => !isPregnant(cow) && (cow.bredOn ?? 0) < -28;

const plans = (farm: DemoFarm): Plan[] => {
  const due = animalsOnRanch(farm)
    .filter(isPregnant)
    .sort((one, other) => (one.dueOn ?? 0) - (other.dueOn ?? 0));
  const bred = animalsOnRanch(farm).filter(isUnchecked);
  const young = animalsOnRanch(farm).filter(({ born }) => born > -80);
  return [
    { day: -6, hour: 9, name: 'Order calf starter', notes: '20 bags, delivered to the barn' },
    {
      day: -4,
      hour: 13,
      name: 'Repair the creek fence',
      notes: 'Two posts near the ford are loose.',
    },
    { day: -2, hour: 10, name: 'Trim hooves', animals: animalIds(due.slice(4, 7)) },
    { day: -1, hour: 15, name: 'Clean the bulk tank' },
    {
      day: 0,
      hour: 9,
      name: 'Vet visit',
      notes: 'Dr. Brandt, pregnancy checks',
      activity: 11,
      animals: animalIds(bred.slice(0, 3)),
    },
    {
      day: 0,
      hour: 13,
      name: 'Weigh the calves',
      activity: 3,
      animals: animalIds(young.slice(0, 5)),
    },
    { day: 0, hour: 16, name: 'Milk truck', notes: 'Comes an hour later than usual.' },
    { day: 1, hour: 8, name: 'Prepare the calving pen', animals: animalIds(due.slice(0, 2)) },
    {
      day: 2,
      hour: 11,
      name: 'Move the dry cows',
      activity: 1,
      animals: animalIds(due.slice(2, 5)),
    },
    { day: 5, hour: 10, name: 'Mow Creek Meadow' },
    {
      day: 9,
      hour: 14,
      name: 'Vaccinate the calves',
      activity: 28,
      animals: animalIds(young.slice(0, 8)),
    },
    { day: 20, hour: 9, name: 'Meeting at the cooperative' },
  ];
};

/** What the owner has planned, and for whom; a task of the past is done, but for the latest. */
export const addDemoTasks = (farm: DemoFarm) => {
  const { ranch, dates, staff } = farm;
  for (const { day, hour, name, notes = '', activity, animals = [] } of plans(farm)) {
    const isDone = day < -1;
    const hand = [staff.owner, staff.manager, staff.milker][Math.abs(day) % 3] ?? staff.owner;
    const { id } = ranch.add('task', {
      name,
      notes,
      taskTypeId: activity ? taskFor(activity) : REMINDER_TASK_TYPE,
      taskStatusId: isDone ? TASK_COMPLETED : TASK_PENDING,
      eventDurationId: HALF_HOUR_DURATION_ID,
      dueDate: dates.clock(day, hour),
      remindMeDate: dates.clock(day, hour - 1),
      isSystemGenerated: false,
      morphs: [
        ...linked('Cattle', animals, isDone ? TASK_COMPLETED : TASK_PENDING),
        ...linked('ApplicationUser', [hand]),
      ],
    });
    if (isDone) ranch.add('notification', { seenBy: [hand], readBy: [hand] }, id);
  }
};

/** What the back end itself notices about the herd: one reminder for all animals that wait for the same. */
export const addAutomaticTasks = (farm: DemoFarm) => {
  const { ranch, dates } = farm;
  const alive = animalsOnRanch(farm);
  const reminder = (name: string, activity: number, animals: DemoAnimal[], day = 0, ahead = 1) => {
    if (animals.length === 0) return;
    const task: Task = {
      name,
      notes: '',
      taskTypeId: taskFor(activity),
      taskStatusId: TASK_PENDING,
      eventDurationId: HALF_HOUR_DURATION_ID,
      dueDate: dates.clock(day, 12),
      remindMeDate: dates.clock(day - ahead, 7),
      isSystemGenerated: true,
      morphs: linked('Cattle', animalIds(animals)),
    };
    ranch.add('task', task);
  };
  for (const cow of alive.filter(({ dueOn = 99 }) => dueOn <= 12)) {
    reminder('CalvingReminder', 12, [cow], cow.dueOn, 13);
  }
  const waiting: [name: string, activity: number, waits: (animal: DemoAnimal) => boolean][] = [
    ['WeaningAgeReminder', 9, ({ isWeaned, born }) => !isWeaned && born < -56],
    ['PregnancyCheckReminder', 11, isUnchecked],
    ['BreedingReminder', 10, (cow) => !isPregnant(cow) && !cow.bredOn && (cow.calvedOn ?? 0) < -60],
    [
      'CastrationReminder',
      8,
      ({ isFemale, isCastrated, born }) => !isFemale && !isCastrated && born < -30 && born > -120,
    ],
    ['WeightMeasurementReminder', 3, ({ isWeaned, born }) => !!isWeaned && born > -200],
  ];
  for (const [name, activity, waits] of waiting) reminder(name, activity, alive.filter(waits));
};
