import type { ListValue, Task } from '@/store/recordTypes';
import { convertEventFormToTask, getInitialEventFormValues } from './eventFormValues';

const value = (sv_id: number, description: string) => ({ sv_id, description }) as ListValue;
const lists = {
  TaskType: [value(23, '0'), value(109, '9')],
  TaskEventReminder: [value(1700, '10'), value(1701, '30')],
};

test('a task that is opened and saved without changes stays the same, including links that the form does not show', () => {
  const links = [
    { entityName: 'Cattle', entityId: 4 },
    { entityName: 'Cattle', entityId: 2 },
    { entityName: 'ApplicationUser', entityId: 1 },
    { entityName: 'Pasture', entityId: 3 },
    { entityName: 'ApplicationUser', entityId: 5 },
  ];
  const task = {
    name: 'Wean',
    description: 'the red ones',
    taskTypeId: 109,
    taskTypeDesc: '9',
    dueDate: '2026-05-05T10:30:00.000Z',
    remindMeDate: '2026-05-05T10:00:00.000Z',
    durationId: 1603,
  };
  const storedTask = { ...task, children: links } as Task;
  expect(
    convertEventFormToTask(getInitialEventFormValues(storedTask, lists), lists, storedTask),
  ).toEqual({
    ...task,
    dueDate: new Date(task.dueDate),
    remindMeDate: new Date(task.remindMeDate),
    links,
  });
  const withOtherWorker = { ...getInitialEventFormValues(storedTask, lists), ApplicationUser: 6 };
  const workers = convertEventFormToTask(withOtherWorker, lists, storedTask).links.filter(
    ({ entityName }) => entityName === 'ApplicationUser',
  );
  expect(workers).toEqual([{ entityName: 'ApplicationUser', entityId: 6 }]);
});

test('an empty form creates a reminder without an activity', () => {
  const form = getInitialEventFormValues({}, lists);
  expect(form).toMatchObject({
    Duration: 1601,
    Reminder: 1700,
    TaskType: '',
    ApplicationUser: null,
  });
  const withEmptyDescription = { TaskType: [value(40, ''), ...lists.TaskType] };
  expect(convertEventFormToTask(form, withEmptyDescription)).toMatchObject({
    taskTypeId: 23,
    taskTypeDesc: '0',
    links: [],
  });
});
