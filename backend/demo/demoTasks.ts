import {
  COMPLETED_TASK_STATUS_ID,
  createTaskLinks,
  getTaskTypeOfActivity,
  HALF_HOUR_DURATION_ID,
  PENDING_TASK_STATUS_ID,
  REMINDER_TASK_TYPE_ID,
} from '../ranch/tasksAndReminders';
import {
  type DemoAnimal,
  type DemoFarm,
  findAnimalsOnRanch,
  getIdsOfAnimals,
  isPregnant,
} from './demoHerd';

interface PlannedTask {
  day: number;
  hour: number;
  name: string;
  notes?: string;
  activityTypeId?: number;
  animals?: number[];
}

/** Returns whether a cow was bred more than four weeks ago, so that a pregnancy check is due. */
const needsPregnancyCheck = (cow: DemoAnimal) => !isPregnant(cow) && (cow.bredOn ?? 0) < -28;

const plannedTasks = (farm: DemoFarm): PlannedTask[] => {
  const pregnant = findAnimalsOnRanch(farm)
    .filter(isPregnant)
    .sort((a, b) => (a.dueOn ?? 0) - (b.dueOn ?? 0));
  const unchecked = findAnimalsOnRanch(farm).filter(needsPregnancyCheck);
  const calves = findAnimalsOnRanch(farm).filter(({ born }) => born > -80);
  return [
    { day: -6, hour: 9, name: 'Order calf starter', notes: '20 bags, delivered to the barn' },
    {
      day: -4,
      hour: 13,
      name: 'Repair the creek fence',
      notes: 'Two posts near the ford are loose.',
    },
    { day: -2, hour: 10, name: 'Trim hooves', animals: getIdsOfAnimals(pregnant.slice(4, 7)) },
    { day: -1, hour: 15, name: 'Clean the bulk tank' },
    {
      day: 0,
      hour: 9,
      name: 'Vet visit',
      notes: 'Dr. Brandt, pregnancy checks',
      activityTypeId: 11,
      animals: getIdsOfAnimals(unchecked.slice(0, 3)),
    },
    {
      day: 0,
      hour: 13,
      name: 'Weigh the calves',
      activityTypeId: 3,
      animals: getIdsOfAnimals(calves.slice(0, 5)),
    },
    { day: 0, hour: 16, name: 'Milk truck', notes: 'Comes an hour later than usual.' },
    {
      day: 1,
      hour: 8,
      name: 'Prepare the calving pen',
      animals: getIdsOfAnimals(pregnant.slice(0, 2)),
    },
    {
      day: 2,
      hour: 11,
      name: 'Move the dry cows',
      activityTypeId: 1,
      animals: getIdsOfAnimals(pregnant.slice(2, 5)),
    },
    { day: 5, hour: 10, name: 'Mow Creek Meadow' },
    {
      day: 9,
      hour: 14,
      name: 'Vaccinate the calves',
      activityTypeId: 28,
      animals: getIdsOfAnimals(calves.slice(0, 8)),
    },
    { day: 20, hour: 9, name: 'Meeting at the cooperative' },
  ];
};

/**
 * Adds the tasks that users of the demo ranch have created. All tasks that were due before
 * yesterday are completed.
 */
export const addDemoTasks = (farm: DemoFarm) => {
  const { ranch, dates, staff } = farm;
  for (const { day, hour, name, notes = '', activityTypeId, animals = [] } of plannedTasks(farm)) {
    const isDone = day < -1;
    const assignee = [staff.owner, staff.manager, staff.milker][Math.abs(day) % 3] ?? staff.owner;
    const { id } = ranch.add('task', {
      name,
      notes,
      taskTypeId: activityTypeId ? getTaskTypeOfActivity(activityTypeId) : REMINDER_TASK_TYPE_ID,
      taskStatusId: isDone ? COMPLETED_TASK_STATUS_ID : PENDING_TASK_STATUS_ID,
      eventDurationId: HALF_HOUR_DURATION_ID,
      dueDate: dates.utcWithoutZone(day, hour),
      remindMeDate: dates.utcWithoutZone(day, hour - 1),
      isSystemGenerated: false,
      morphs: [
        ...createTaskLinks(
          'Cattle',
          animals,
          isDone ? COMPLETED_TASK_STATUS_ID : PENDING_TASK_STATUS_ID,
        ),
        ...createTaskLinks('ApplicationUser', [assignee]),
      ],
    });
    if (isDone) ranch.add('notification', { seenBy: [assignee], readBy: [assignee] }, id);
  }
};
