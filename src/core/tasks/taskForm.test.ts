import type { ListValue, Task } from '@/store/rows';
import { eventFormToTask, eventFormValues } from './taskForm';

const value = (sv_id: number, description: string) => ({ sv_id, description }) as ListValue;
const lists = {
  TaskType: [value(23, '0'), value(109, '9')],
  TaskEventReminder: [value(1700, '10'), value(1701, '30')],
};

test('a task that is opened and saved again is the same, also what the form does not show', () => {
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
  const known = { ...task, children: links } as Task;
  expect(eventFormToTask(eventFormValues(known, lists), lists, known)).toEqual({
    ...task,
    dueDate: new Date(task.dueDate),
    remindMeDate: new Date(task.remindMeDate),
    links,
  });
  const given = { ...eventFormValues(known, lists), ApplicationUser: 6 };
  const people = eventFormToTask(given, lists, known).links.filter(
    ({ entityName }) => entityName === 'ApplicationUser',
  );
  expect(people).toEqual([{ entityName: 'ApplicationUser', entityId: 6 }]);
});

test('an empty form makes a plain reminder', () => {
  const form = eventFormValues({}, lists);
  expect(form).toMatchObject({
    Duration: 1601,
    Reminder: 1700,
    TaskType: '',
    ApplicationUser: null,
  });
  const nameless = { TaskType: [value(40, ''), ...lists.TaskType] };
  expect(eventFormToTask(form, nameless)).toMatchObject({ taskTypeId: 23, links: [] });
});
